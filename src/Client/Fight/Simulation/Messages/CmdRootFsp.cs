namespace ZorvGame;

/// <summary>The root of frame messages. Only the start message travels outside a frame.</summary>
sealed class CmdRootFsp : CmdRootBase
{
    public static CmdRootFsp Instance { get; } = new();

    public override int GetRootId() => 19;

    public override NetMessage? ByteToNetMessage(JGameStream stream)
    {
        var subKey = stream.ReadUShort();
        if (subKey == (int)FspGameKey.FspPlayerData) return FspPlayerData.CreateMessage();
        BattleLog.Error($"CMD_ROOT_Fsp ByteToNetMessage subkey{subKey}");
        return null;
    }
}
