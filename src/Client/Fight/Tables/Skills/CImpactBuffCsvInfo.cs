using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>One type of impact: a buff, a debuff or damage. Times are in milliseconds.</summary>
sealed class CImpactBuffCsvInfo
{
    [Column(0)] public int Id;
    [Column(1, IsRead = false)] public string Name = "未命名";
    [Column(2)] public int LogicId;                     // selects the behaviour
    [Column(3, IsRead = false)] public string LogicIdDesc = "";
    [Column(4)] public int Icon;                        // the buff icon, when above 0
    [Column(5)] public bool IsCont;                     // it stays on its target for its duration
    [Column(6)] public bool IsInterval;
    [Column(7)] public int KindId;                      // with -1, its effect and icon stay when it ends
    [Column(8, Names = eAC_CsvEffectCfg)] public int EffectId;
    [Column(9)] public int EffectTime = -1;
    [Column(10)] public SBindPont.eBindType EffectBind;
    [Column(11)] public bool IsLoop;                    // it ends when its holder is stunned
    [Column(12)] public int Stand;                      // not 0: it also takes hold on an unbreakable creature
    public int ContinuanceTime;                         // -1 lasts until it is removed
    public int[]? ContinuanceTimeLV;                    // null unless the cell is a list
    [Column(14)] public int Interval;
    [Column(15, Cell.Bars)] public int[] SkillLvValue = [];
    [Column(16, IsRead = false)] public string ParamDesc1 = "";
    [Column(18, IsRead = false)] public string ParamDesc2 = "";
    [Column(20, IsRead = false)] public string ParamDesc3 = "";
    [Column(22, IsRead = false)] public string ParamDesc4 = "";
    [Column(24, IsRead = false)] public string ParamDesc5 = "";
    public int ParamValue1, ParamValue2, ParamValue3, ParamValue4, ParamValue5;
    [Column(26, IsRead = false)] public string Desc = "";

    /// <summary>The five parameter values; of a cell that is a list, its first entry.</summary>
    public List<int> _params = new(5);

    /// <summary>For each parameter its whole list, or null if its cell is one number.</summary>
    public List<int[]?> _paramsArr = new(5);

    [Column(13, Name = nameof(ContinuanceTime))]
    NumberOrList DurationCell
    {
        get => new(ContinuanceTime, ContinuanceTimeLV);
        set => (ContinuanceTime, ContinuanceTimeLV) = value;
    }

    [Column(17, Name = nameof(ParamValue1))]
    NumberOrList Cell1 { get => ParamCell(0, ParamValue1); set => ParamValue1 = AppendParam(value); }
    [Column(19, Name = nameof(ParamValue2))]
    NumberOrList Cell2 { get => ParamCell(1, ParamValue2); set => ParamValue2 = AppendParam(value); }
    [Column(21, Name = nameof(ParamValue3))]
    NumberOrList Cell3 { get => ParamCell(2, ParamValue3); set => ParamValue3 = AppendParam(value); }
    [Column(23, Name = nameof(ParamValue4))]
    NumberOrList Cell4 { get => ParamCell(3, ParamValue4); set => ParamValue4 = AppendParam(value); }
    [Column(25, Name = nameof(ParamValue5))]
    NumberOrList Cell5 { get => ParamCell(4, ParamValue5); set => ParamValue5 = AppendParam(value); }

    public int GetValueBySkilllv(int level, int defaultValue) => LevelValues.At(SkillLvValue, level, defaultValue);

    /// <summary>The copy shares the lists.</summary>
    public CImpactBuffCsvInfo Clone() => (CImpactBuffCsvInfo)MemberwiseClone();

    NumberOrList ParamCell(int index, int value) => new(value, _paramsArr.ElementAtOrDefault(index));

    /// <summary>Columns are read from left to right, so the parameters arrive in their order.</summary>
    int AppendParam(NumberOrList cell)
    {
        _params.Add(cell.Number);
        _paramsArr.Add(cell.List);
        return cell.Number;
    }
}
