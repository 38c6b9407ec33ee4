using Engine;
using ProtoBuf;

namespace Client.Data;

/// <summary>
/// A rule or text table read from Database. It is parsed once, by the first thread that needs it: the main thread or GameData's loader.
/// </summary>
class ParsedTable<TTable>(string name) where TTable : class
{
    Lazy<TTable?>? _table;

    protected string Name => name;

    /// <summary>The parsed table, or null if it hasn't arrived. Main thread only.</summary>
    public TTable? Get() => Take()?.Value;

    /// <summary>Drops the parsed table. Its bytes were released when it was taken, so only a newer version can bring it back.</summary>
    public void Forget() => _table = null;

    /// <summary>Returns the lazily parsed table. Call this on the main thread; any thread may then read the Lazy's value.</summary>
    protected Lazy<TTable?>? Take()
    {
        if (_table is { IsValueCreated: false } or { Value: not null }) return _table;
        var item = Database.GetTableRPG(name);
        if (item.m_data == null) return _table;
        _table = Parsing(item.m_data);
        item.m_data = null;
        return _table;
    }

    Lazy<TTable?> Parsing(byte[] bytes) => new(() => Parse(bytes));

    TTable? Parse(byte[] bytes)
    {
        try
        {
            return Serializer.Deserialize<TTable>(bytes.AsSpan());
        }
        catch (Exception e)
        {
            Log.Error("data", $"parse game card data failed:{name}", e);
            return null;
        }
    }
}
