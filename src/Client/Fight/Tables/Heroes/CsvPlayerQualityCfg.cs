/*
 * Expands each table line into one PlayerQualityCsvData per star count, stored by id and then
 * stars, for GetData to look up. Add works upwards from star 1, because a list that has run out
 * takes its value from the row one star below. That row is read back from the table itself, so
 * each star must be inserted before the next is built.
 */
namespace ZorvGame;

/// <summary>
/// Bonuses by skill slot. One line of the table holds all star counts of an id, from 1; a short list repeats its last value.
/// </summary>
sealed class CsvPlayerQualityCfg : TwoKeyTable<CsvPlayerQualityCfg.Line, PlayerQualityCsvData>
{
    public sealed class Line
    {
        [Column(0)] public int Id;
        [Column(1)] public int StarCount;
        [Column(2, Cell.Bars, PackEmptyAs = "0")] public int?[] HPAdditional = [];
        [Column(3, Cell.Bars, PackEmptyAs = "0")] public int?[] AtkAdditional = [];
        [Column(4, Cell.Bars, PackEmptyAs = "0")] public int?[] DefAdditional = [];
        [Column(5, Cell.Bars, PackEmptyAs = "0")] public int?[] AcceleRate = [];
        [Column(6, Cell.Bars, PackEmptyAs = "0")] public int?[] SuddenlyRateAdditional = [];
        [Column(7, Cell.Bars, PackEmptyAs = "0")] public int?[] DamageRateAdditional = [];
        [Column(8, Cell.Bars, PackEmptyAs = "0")] public int?[] DamageRateReduction = [];
    }

    public Dictionary<int, Dictionary<int, PlayerQualityCsvData>> m_dicData => Entries;

    public override int KeyWidth => 1;

    public static CsvPlayerQualityCfg CreateCSV() => new();

    public PlayerQualityCsvData? GetData(int id, int stars) => Find(id, stars);

    protected override bool Add(Line line)
    {
        for (var star = 1; star <= line.StarCount; star++)
        {
            // Star 1 normally has no row below it, so the blank row supplies zeros, and a wholly
            // empty list gives 0 at each star without an error.
            var below = Find(line.Id, star - 1) ?? new PlayerQualityCsvData();
            // KeepFirst leaves stored stars alone. If a first line holds 2 stars and a second line
            // of that id holds 4, the second adds stars 3 and 4, and its short lists continue from
            // the stored star 2.
            Insert(line.Id, star, new PlayerQualityCsvData
            {
                Id = line.Id,
                StarNum = star,
                HPAdditional = Part(line.HPAdditional, below.HPAdditional, "的HPAdditional"),
                AtkAdditional = Part(line.AtkAdditional, below.AtkAdditional, "AtkAdditional"),
                DefAdditional = Part(line.DefAdditional, below.DefAdditional, "的DefAdditional"),
                AcceleRate = Part(line.AcceleRate, below.AcceleRate, "的AcceleRate"),
                SuddenlyRateAdditional = Part(line.SuddenlyRateAdditional, below.SuddenlyRateAdditional, "的SuddenlyRateAdditional"),
                DamageRateAdditional = Part(line.DamageRateAdditional, below.DamageRateAdditional, "的DamageRateAdditional"),
                DamageRateReduction = Part(line.DamageRateReduction, below.DamageRateReduction, "的DamageRateReduction"),
            }, RepeatedKey.KeepFirst);

            int Part(int?[] list, int ifShort, string name)
            {
                // For the list 5, 8 and a StarCount of 4, stars 1 and 2 get 5 and 8, then stars 3
                // and 4 both get 8 from the row below.
                if (list.Length < star) return ifShort;
                // An empty entry inside the list is not treated as a short list: it is logged and
                // gives 0, and if it is the last entry, higher stars inherit that 0.
                if (list[star - 1] is { } value) return value;
                TableLog.Error("CsvPlayerQualityCfg", $"英雄:{line.Id}的星级{star} {name}配置有问题，请检查配置表!!!");
                return 0;
            }
        }
        return true;
    }
}
