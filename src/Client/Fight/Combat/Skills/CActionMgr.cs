namespace ZorvGame;

/// <summary>Runs the casts that take time.</summary>
sealed class CActionMgr
{
    public static CActionMgr Instance { get; } = new();

    public bool CanDoNextAction(CCreature creature, int skillId) => true;

    public bool OnHeartBeat(CCreature creature, int frameIndex) => false;

    public bool InterruptCurrentAction(CCreature creature) => true;
}
