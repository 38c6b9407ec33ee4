namespace ZorvGame;

static class LevelValues
{
    /// <summary>
    /// The entry of a level counted from 1. A level outside the list takes the first entry, so that one entry serves every level.
    /// </summary>
    public static int At(ReadOnlySpan<int> values, int level, int ifEmpty)
    {
        if (values.IsEmpty) return ifEmpty;
        return level >= 1 && level <= values.Length ? values[level - 1] : values[0];
    }
}
