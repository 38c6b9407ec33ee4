namespace ZorvGame;

/// <summary>The hero whom the player steers.</summary>
sealed class CMasterPlayer(long uid, long? mapId = null) : CPlayer(uid, mapId)
{
    public override bool IsMaster() => true;
}
