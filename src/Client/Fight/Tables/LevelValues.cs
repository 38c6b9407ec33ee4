namespace ZorvGame;

static class LevelValues
{
    /// <summary>
    /// The entry of a level counted from 1. A level outside the list takes the first entry, so that one entry serves every level.
    /// </summary>
    public static int At(ReadOnlySpan<int> values, int level, int ifEmpty) =>
        values.IsEmpty ? ifEmpty : values[level >= 1 && level <= values.Length ? level - 1 : 0];
}
