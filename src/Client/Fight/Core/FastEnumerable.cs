namespace ZorvGame;

interface FastEnumerable<T>
{
    /// <summary>Replaces what the list held by its own items.</summary>
    void Enumerate(FastList<T> output);
}
