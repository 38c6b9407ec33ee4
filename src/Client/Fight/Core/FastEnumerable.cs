namespace ZorvGame;

interface FastEnumerable<T>
{
    /// Replaces what the list held by its own items.
    void Enumerate(FastList<T> output);
}
