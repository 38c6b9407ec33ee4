using System.Runtime.InteropServices;

namespace ZorvGame;

/// <summary>The steps of skill presentations. Lookups give rows in table order, and the skin never changes their result.</summary>
sealed class CsvSkillShowStepCfg : GroupedTable<SkillShowStepCsvData>
{
    readonly List<SkillShowStepCsvData> temp_list = [];

    /// <summary>All rows, in file order.</summary>
    public List<SkillShowStepCsvData> m_dicData { get; } = [];

    protected override IEnumerable<SkillShowStepCsvData> RowsToSave => m_dicData;

    public static CsvSkillShowStepCfg CreateCSV() => new();

    /// <summary>Every call returns the same list and overwrites it: copy what you keep.</summary>
    public List<SkillShowStepCsvData> GetStep(int showId)
    {
        temp_list.Clear();
        temp_list.AddRange(StepsOf(showId));
        return temp_list;
    }

    public SkillShowStepCsvData? GetCasterData(int showId, int skin = 0) => First(showId, SkillShowStepCsvData.CasterStep);

    public SkillShowStepCsvData? GetHitData(int showId, int skin = 0) => First(showId, SkillShowStepCsvData.HitStep);

    public SkillShowStepCsvData? GetFlyHitData(int showId, int skin = 0) => First(showId, SkillShowStepCsvData.FlyHitStep);

    /// <summary>Replaces the list's content with the steps of flying objects.</summary>
    public void GetFlyData(List<SkillShowStepCsvData> list, int showId, int skin = 0)
    {
        list.Clear();
        foreach (var row in StepsOf(showId))
            if (row.step == SkillShowStepCsvData.FlyStep) list.Add(row);
    }

    /// <summary>Appends the effect ids of the steps to the list, and returns it.</summary>
    public List<int> GetEffectResBySkillId(List<int> list, int showId, int skin = 0)
    {
        foreach (var row in StepsOf(showId))
            if (row.effectId >= 1) list.Add(row.effectId);
        return list;
    }

    public override void Clear()
    {
        base.Clear();
        m_dicData.Clear();
    }

    protected override bool Add(SkillShowStepCsvData row)
    {
        m_dicData.Add(row);
        return base.Add(row);
    }

    /// <summary>The steps of a show. Unlike GetStep it shares no list, so a loop over them may ask for other steps.</summary>
    public ReadOnlySpan<SkillShowStepCsvData> StepsOf(int showId) => CollectionsMarshal.AsSpan(Groups.Find(showId));

    SkillShowStepCsvData? First(int showId, int step) => Groups.Find(showId).FirstWith(static row => row.step, step);
}
