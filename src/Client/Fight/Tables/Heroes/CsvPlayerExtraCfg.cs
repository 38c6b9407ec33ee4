/*
 * Expands each table line into one PlayerExtraCsvData per star count, stored by hero id and then
 * stars. Add does this while loading, so GetData is a plain lookup afterwards. Gaps in the bonus
 * lists are logged and become 0 instead of stopping the load.
 */
namespace ZorvGame;

/// <summary>Star bonuses. One line of the table holds all star counts of a hero, from 0.</summary>
sealed class CsvPlayerExtraCfg : TwoKeyTable<CsvPlayerExtraCfg.Line, PlayerExtraCsvData>
{
    public sealed class Line
    {
        [Column(0)] public int Id;
        [Column(1)] public int StarCount;
        [Column(2, Cell.Bars)] public int?[] HPAdditional = [];
        [Column(3, Cell.Bars)] public int?[] AtkAdditional = [];
        [Column(4, Cell.Bars)] public int?[] DefAdditional = [];
    }

    public Dictionary<int, Dictionary<int, PlayerExtraCsvData>> m_dicData => Entries;

    public override int KeyWidth => 1;

    public static CsvPlayerExtraCfg CreateCSV() => new();

    /// <summary>Logs an error for an unknown hero, but not for an unknown number of stars.</summary>
    public PlayerExtraCsvData? GetData(int heroId, int stars)
    {
        if (!Entries.TryGetValue(heroId, out var byStars)) TableLog.Error("PlayerExtraCfg", $"获取英雄星级失败 id:{heroId} 星级:{stars}");
        return byStars.Find(stars);
    }

    protected override bool Add(Line line)
    {
        // Stars start at 0, so a StarCount of 3 creates the rows 0, 1 and 2, and asking for 3
        // stars finds nothing.
        for (var star = 0; star < line.StarCount; star++)
        {
            // With KeepFirst, a second line of the same hero can add star counts that are still
            // absent but does not replace stored ones.
            Insert(line.Id, star, new PlayerExtraCsvData
            {
                Id = line.Id,
                StarNum = star,
                HPAdditional = Part(line.HPAdditional, "HPAdditional"),
                AtkAdditional = Part(line.AtkAdditional, "AtkAdditional"),
                DefAdditional = Part(line.DefAdditional, "DefAdditional"),
            }, RepeatedKey.KeepFirst);

            int Part(int?[] list, string name)
            {
                // Null means either an empty entry or a list shorter than StarCount. A written 0
                // is not null, so it passes without an error.
                if (list.ElementAtOrDefault(star) is { } value) return value;
                TableLog.Error("CsvPlayerExtraCfg", $"英雄:{line.Id} 的{name}配置有问题，请检查配置表!!!");
                return 0;
            }
        }
        return true;
    }
}
