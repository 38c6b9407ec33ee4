namespace ZorvGame;

/// <summary>Changes a creature's head bar or shows a floating text. Only the fields of its type have a meaning.</summary>
sealed class CmdFspUIHead() : FspCommand(CmdFspEnum.eUIHead)
{
    public HeadCommand type;
    public string name = "";
    public int lv;
    public int curHp;
    public int maxHp;
    public int curEnergy;
    public int maxEnergy;
    public int curExp;
    public int maxExp;
    public eHUDType hudType;
    public string hudText = "";

    /// <summary>The amount of a floating number as a fraction of the creature's maximum health.</summary>
    public float damagePercent;
    public bool isSkillDamage;
    public bool bShow;

    /// <summary>The creature is no enemy of the controlled hero.</summary>
    public bool bTeam;
    public int effectId;
    public int effectBindPos;
}
