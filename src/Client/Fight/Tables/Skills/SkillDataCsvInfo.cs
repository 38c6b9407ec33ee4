using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>The numbers of one level of a skill. Times are in milliseconds, and factors in percent.</summary>
sealed class SkillDataCsvInfo
{
    [Column(0)] public int Id;
    [Column(1, IsRead = false)] public string Name = "未命名";
    [Column(2, IsRead = false)] public string Desc = "";
    [Column(3)] public int LogicId;
    [Column(4)] public int CdTime;
    [Column(5)] public int ChargeTime;
    [Column(6)] public int ChannelTime;
    [Column(7)] public bool IsNormalAttack;
    [Column(8)] public int DamageFactor;                // counts when the list by level is empty
    [Column(9, Cell.Bars)] public int[] SkillLvDamageFactorList = [];
    [Column(10, Cell.Bars)] public int[] SkillLvCureFactorList = [];
    [Column(11, Cell.Bars)] public int[] SkillLvCureIntervalFactorList = [];
    [Column(13, Names = eAC_CsvStdImpactCfg)] public int ParamValue1;
    [Column(15, Names = eAC_CsvStdImpactCfg)] public int ParamValue2;
    [Column(17, Names = eAC_CsvStdImpactCfg)] public int ParamValue3;
    [Column(19, Names = eAC_CsvStdImpactCfg)] public int ParamValue4;
    [Column(21, Names = eAC_CsvStdImpactCfg)] public int ParamValue5;
    [Column(23, Names = eAC_CsvStdImpactCfg)] public int ParamValue6;

    /// <summary>The six parameter values.</summary>
    public List<int> Param = [];

    // Captions that saving writes in front of the parameters.
    [Column(12, IsRead = false)] string Label1 => "生效buff1";
    [Column(14, IsRead = false)] string Label2 => "生效buff2";
    [Column(16, IsRead = false)] string Label3 => "生效buff3";
    [Column(18, IsRead = false)] string Label4 => "生效buff4";
    [Column(20, IsRead = false)] string Label5 => "释放开始";
    [Column(22, IsRead = false)] string Label6 => "释放开始";

    public int GetDamageFactorBySkillLv(int level) => LevelValues.At(SkillLvDamageFactorList, level, DamageFactor);

    public int GetCureFactorBySkillLv(int level) => LevelValues.At(SkillLvCureFactorList, level, 100);

    public int GetCureIntervalFactorBySkillLv(int level) => LevelValues.At(SkillLvCureIntervalFactorList, level, 100);

    /// <summary>The copy shares the lists.</summary>
    public SkillDataCsvInfo Clone() => (SkillDataCsvInfo)MemberwiseClone();
}
