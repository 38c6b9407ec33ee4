namespace ZorvGame;

/// <summary>What a CmdFspUIHead changes. Each value's comment lists the command's fields that it uses.</summary>
enum HeadCommand
{
    /// <summary>name</summary>
    Name = 1,

    /// <summary>lv</summary>
    Level = 2,

    /// <summary>curHp, maxHp</summary>
    Health = 3,

    /// <summary>hudText, hudType, damagePercent, isSkillDamage</summary>
    FloatingText = 4,

    /// <summary>bShow</summary>
    Visible = 5,

    /// <summary>bShow</summary>
    LockMarker = 6,

    /// <summary>bTeam</summary>
    Team = 8,

    /// <summary>effectId, effectBindPos</summary>
    Effect = 11,

    /// <summary>curEnergy, maxEnergy</summary>
    Energy = 12,
    TestEnergy = 101,
}
