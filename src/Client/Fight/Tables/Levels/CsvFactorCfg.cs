namespace ZorvGame;

/// <summary>
/// The battle's coefficients: 0 to 2 are X, Y and M of the combat formulas, 3 and 4 camp advantage and disadvantage, 5 the battle version.
/// </summary>
sealed class CsvFactorCfg : RowTable<CsvFactorCfg.Line>
{
    public sealed class Line
    {
        [Column(0)] public int Id;
        [Column(1)] public float Value;
    }

    public Dictionary<int, float> m_dicData { get; } = [];

    public override int KeyWidth => 1;

    public static CsvFactorCfg CreateCSV() => new();

    /// <summary>0 for an unknown id.</summary>
    public float GetData(int id) => m_dicData.TryGetValue(id, out var value) ? value : 0;

    public override void Clear()
    {
        base.Clear();
        m_dicData.Clear();
    }

    protected override bool Add(Line row) => RepeatedKey.LogAndStop("CsvFactorCfg表中有重复字段:{0}").Insert(m_dicData, row.Id, row.Value);
}
