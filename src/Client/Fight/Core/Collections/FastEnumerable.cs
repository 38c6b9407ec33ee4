namespace ZorvGame;

interface FastEnumerable<T>
{
    /// <summary>Replaces the output list's content with this collection's items.</summary>
    void Enumerate(FastList<T> output);
}
