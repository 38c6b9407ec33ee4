using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>What a skill is, at all its levels. Times are in milliseconds.</summary>
sealed class SkillCsvInfo
{
    [Column(0)] public int Id;
    [Column(1)] public int Class;
    [Column(2, IsRead = false)] public string Name = "";
    [Column(3, Names = eAC_CsvTextureCfg)] public int Icon;
    [Column(4, Names = eAC_CsvSkillShowCfg)] public int ShowId;
    [Column(5, Names = eAC_CsvEffectCfg)] public int ChargeShowId;      // the effect shown while it charges
    [Column(6)] public int MaxLevel;
    [Column(7)] public bool Faint;                      // a stunned caster can't use it
    [Column(8)] public bool Silent;                     // a silenced caster can't use it
    [Column(9)] public bool NotForceAction;             // casting doesn't stop what the caster is doing
    [Column(10)] public int KindId;
    [Column(11)] public bool IsFlyReach;
    [Column(12)] public emSkillType Type;

    // -1 means no cooldown. 0 is a real one, which all skills with an empty cell would otherwise share.
    [Column(13, PackEmptyAs = "-1")] public int CdId;
    [Column(14, PackEmptyAs = "-1")] public int CommonCdType;

    [Column(15)] public eSelect_Targe ClickType;
    [Column(16)] public bool CanBeStopBySkill;
    [Column(17)] public TargetType TargetingLogic;
    [Column(18)] public int ActionTime;
    [Column(19)] public int MinRange;
    [Column(20)] public int MaxRange;
    [Column(21)] public int ChargesOrInterval;
    [Column(22)] public int Width;
    [Column(23)] public float Radius;
    [Column(24)] public int Angle;
    [Column(25)] public int DelayTime;

    /// <summary>Level L uses the skill data row SkillLv[0] + L - 1.</summary>
    [Column(26, Cell.Bars)] public int[] SkillLv = new int[4];
    [Column(27, IsRead = false)] public string Desc = "";
    [Column(28)] public bool isFlySub;
    [Column(29)] public bool isFlyDelaySub;
    [Column(30)] public bool isBarrierSkill;
    [Column(31)] public CSkillLogic.eCSkillLogicType LogicId;
    public int[] Param = new int[2];                    // for that logic
    [Column(34)] public bool isEneterShoot;
    [Column(35)] public bool isCostEnergy;              // an ultimate skill
    [Column(36)] public int GainEnergyNum;
    [Column(37)] public int CostBulletNum;
    [Column(38)] public int CriticalType;
    [Column(39)] public int HeadShotRate;
    [Column(40)] public bool isShowCastProgress;
    [Column(41)] public bool TargetingSelfCamp;
    [Column(42)] public int BloodNum;
    [Column(43)] public bool IsSkill;
    [Column(44)] public int FocusMS;                    // how long an ultimate skill dims the screen

    /// <summary>-1, followed by the entries of SkillLv.</summary>
    public int[] data = new int[5];

    [Column(32)] int Param1 { get => Param[0]; set => Param[0] = value; }
    [Column(33)] int Param2 { get => Param[1]; set => Param[1] = value; }

    /// <summary>The skill hits with straight or chasing bullets, not with a delayed strike or a barrier.</summary>
    public bool FiresBullets => isFlySub && !isFlyDelaySub && !isBarrierSkill;

    /// <summary>The id of the skill data row of a level.</summary>
    public int DataIdOf(int level) => (SkillLv.Length > 0 ? SkillLv[0] : 0) + level - 1;

    /// <summary>The copy shares the arrays.</summary>
    public SkillCsvInfo Clone() => (SkillCsvInfo)MemberwiseClone();

    /// <summary>How far the controlled hero looks for a target. A long-range skill stays half a unit short of its range.</summary>
    public float AimRange => MaxRange > 10 ? MaxRange - 0.5f : MaxRange;
}
