/*
 * Finds an animation's animator settings by its unsigned id, or null if it is unknown.
 */
namespace ZorvGame;

sealed class CsvAnimatorParaCfg() : KeyedTable<uint, AnimatorParaCSV>(RepeatedKey.Fail)
{
    public Dictionary<uint, AnimatorParaCSV> m_CSV => Rows;

    public static CsvAnimatorParaCfg CreateCSV() => new();

    public AnimatorParaCSV? GetCSV(uint animationId) => Rows.Find(animationId);
}
