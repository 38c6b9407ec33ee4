/*
 * Groups skill orders by monster, with one row per condition expected in a group.
 * GetSkillSequenceItem picks the row, and GetSkillSequence narrows it to the skill list.
 */
using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>The fixed orders in which bosses cast their skills.</summary>
sealed class CsvBossSkillSequence : GroupedTable<CsvBossSkillSequence.BossSkillSequence>
{
    /// <summary>
    /// Values start at 1, so a condition left at 0 matches neither member.
    /// </summary>
    public enum Condition { Default = 1, AfterRage = 2 }

    public sealed class BossSkillSequence
    {
        [Column(0)] public int monsterId;
        [Column(1)] public Condition condition;
        [Column(2, Cell.Bars, Names = eAC_CsvSkillCfg)] public List<int> skillSequence = [];
        [Column(3)] public int UIWarningCount;
        [Column(4)] public int UltimateSkillIndex;      // a position in the sequence
        [Column(5)] public int lastTime;
    }

    public Dictionary<int, List<BossSkillSequence>> _bossSkillSeqDict => Groups;

    public override int KeyWidth => 2;

    public static CsvBossSkillSequence CreateCSV() => new();

    /// <summary>
    /// Hands out the row's own list, so a caller that changes it changes the table for later
    /// lookups.
    /// </summary>
    public List<int>? GetSkillSequence(int monsterId, Condition condition) => GetSkillSequenceItem(monsterId, condition)?.skillSequence;

    /// <summary>
    /// The first row with the condition wins if a monster repeats it.
    /// </summary>
    public BossSkillSequence? GetSkillSequenceItem(int monsterId, Condition condition) =>
        Groups.Find(monsterId).FirstWith(static row => (int)row.condition, (int)condition);
}
