/*
 * Turns each table line into a run of per-level rows and appends them to the hero's list in m_map.
 * GetHeroLevelPropConfor then finds a level by its position in that list, not by nHerolevel. The
 * order in which Add appends is therefore what makes lookups right.
 */
using Client.Common.Containers;

namespace ZorvGame;

/// <summary>
/// Heroes' numbers by level. One line of the table holds all levels of a hero; a second line of that hero adds further levels.
/// </summary>
sealed class CsvPlayerLevelPropCfg : RowTable<CsvPlayerLevelPropCfg.Line>
{
    const string Tag = "PlayerLevelPropCfg";

    public sealed class Line
    {
        [Column(0)] public int nHeroID;
        [Column(1)] public int LevelCount;
        [Column(2)] public int nNormalSkillLevel;
        [Column(3, Cell.Bars)] public int?[] nMaxHP = [];
        [Column(4)] public int nSpeed;
        [Column(5, Cell.Bars)] public int?[] nAttack = [];
        [Column(6, Cell.Bars)] public int?[] nDefence = [];
        [Column(7)] public int nExp;
        [Column(8)] public int nEnergyMax;
        [Column(10)] public int nBulletMax;
    }

    public Dictionary<int, List<SHeroLevelPropConfor>> m_map { get; } = [];

    public override int KeyWidth => 1;

    public static CsvPlayerLevelPropCfg CreateCSV() => new();

    /// <summary>
    /// Levels count from 1. An unknown hero gives null and an unknown level the highest one, both with an error in the log.
    /// </summary>
    public SHeroLevelPropConfor? GetHeroLevelPropConfor(int heroId, int level)
    {
        if (!m_map.TryGetValue(heroId, out var levels))
        {
            TableLog.Error("RPG战斗玩家等级属性", $"玩家类型:{heroId}不存在 请检查配表");
            return null;
        }
        // With 3 levels stored, level 1 reads index 0 and level 3 reads index 2, while 0 and 4
        // both fall through to the error.
        if (level >= 1 && level <= levels.Count) return levels[level - 1];
        TableLog.Error("RPG战斗玩家等级属性:", $"获取英雄类型:{heroId} 等级:{level} 失败，请检查配置表");
        // The list has a last entry because Add creates a hero's list just when it has a level to
        // put in it.
        return levels[^1];
    }

    public override void Clear()
    {
        base.Clear();
        // Without this, loading again would append the new levels behind the old ones, and lookups
        // would keep returning the old numbers.
        m_map.Clear();
    }

    protected override bool Add(Line line)
    {
        var health = line.nMaxHP.Length;
        var attack = line.nAttack.Length;
        var defence = line.nDefence.Length;
        var count = line.LevelCount;
        // A mismatch is logged but does not stop the line. LevelCount still decides how many rows
        // follow: surplus entries are ignored and absent ones become 0.
        if (health != count || attack != count || defence != count)
            TableLog.Error(Tag, $"英雄[{line.nHeroID}]的等级属性个数[血{health}][攻{attack}][防{defence}]和总等级[{count}]不匹配，请检查配置表!!!");
        for (var level = 1; level <= count; level++)
        {
            // A second line continues by position while nHerolevel restarts at 1: after a line of
            // 3 levels, the first row of the next line answers for level 4 but carries nHerolevel
            // 1.
            m_map.GetOrCreate(line.nHeroID).Add(new SHeroLevelPropConfor
            {
                nHeroID = line.nHeroID,
                nHerolevel = level,
                nNormalSkillLevel = line.nNormalSkillLevel,
                nMaxHP = Part(line.nMaxHP, "血量"),
                nSpeed = line.nSpeed,
                nAttack = Part(line.nAttack, "攻击"),
                nDefence = Part(line.nDefence, "防御"),
                nExp = line.nExp,
                nEnergyMax = line.nEnergyMax,
                nBulletMax = line.nBulletMax,
            });

            int Part(int?[] list, string name)
            {
                if (list.ElementAtOrDefault(level - 1) is { } value) return value;
                TableLog.Error(Tag, $"英雄:{line.nHeroID} 的{name}配置有问题,请检查配置表!!!");
                return 0;
            }
        }
        return true;
    }
}
