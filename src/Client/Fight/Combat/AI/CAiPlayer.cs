namespace ZorvGame;

/// <summary>Decides for a companion, and for every hero of a card battle.</summary>
sealed class CAiPlayer : CAiCreature
{
    public bool FindNearestTarget;

    public CCreature? GetCurEnemy() => null;

    public void ChangeFollowPos() { }
}
