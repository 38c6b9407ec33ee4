namespace Client.Data;

/// <summary>A table that is used as a whole.</summary>
sealed class ParsedTable<TTable>(string name) : LazyTable<TTable>(name) where TTable : class
{
    /// <summary>The parsed table, or null if it hasn't arrived. Main thread only.</summary>
    public TTable? Get() => Take()?.Value;

    protected override TTable? Read(byte[] bytes) => Parse<TTable>(bytes);
}
