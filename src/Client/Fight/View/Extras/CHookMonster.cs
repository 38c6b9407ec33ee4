namespace ZorvGame;

/// <summary>A monster of the tower scene.</summary>
sealed class CHookMonster
{
    /// <summary>The areas, each of which has a muzzle on the tower.</summary>
    public const int FlyingLeft = 1, FlyingRight = 2, GroundRight = 3, GroundLeft = 4;

    public int hid;
    public int area_index;

    /// <summary>A bullet is on its way, or has hit.</summary>
    public bool fired;
    public bool dead;

    /// <summary>The seconds until a dead monster is removed.</summary>
    public float remain_time;

    public bool Flies => area_index is FlyingLeft or FlyingRight;

    public BattleEntity? Model => EntityMgr.Instance.GetEnity(hid) as BattleEntity;
}
