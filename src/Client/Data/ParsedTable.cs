using Engine;
using ProtoBuf;

namespace Client.Data;

/// <summary>A table of rules or texts out of the read cache. It is parsed once, by whoever needs it first: the main thread or GameData's loader.</summary>
class ParsedTable<TTable>(string name) where TTable : class
{
    Lazy<TTable?>? _table;

    protected string Name => name;

    /// <summary>Null until there is one. Main thread only.</summary>
    public TTable? Get() => Take()?.Value;

    /// <summary>Its bytes are gone from the read cache, so only a newer version brings it back.</summary>
    public void Forget() => _table = null;

    /// <summary>What any thread may then open. Itself for the main thread only.</summary>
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
