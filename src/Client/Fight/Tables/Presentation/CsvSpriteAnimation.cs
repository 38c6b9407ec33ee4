/*
 * Finds sprite animations by id; an unknown id gives null and logs nothing here.
 */
namespace ZorvGame;

sealed class CsvSpriteAnimation() : KeyedTable<int, SpriteAnimationCsv>(RepeatedKey.Fail)
{
    public Dictionary<int, SpriteAnimationCsv> _dict => Rows;

    public static CsvSpriteAnimation CreateCSV() => new();

    public SpriteAnimationCsv? GetAnimationCsvById(int animationId) => Rows.Find(animationId);
}
