using Engine;
using ProtoBuf;

namespace Client.Data;

/// A table of rules or texts out of the read cache. It is parsed once, by whoever needs it first: the main thread or GameData's loader.
class ParsedTable<TTable>(string name) where TTable : class
{
    Lazy<TTable?>? _table;

    protected string Name => name;

    /// Null until there is one. Main thread only.
    public TTable? Get() => Take()?.Value;

    /// Its bytes are gone from the read cache, so only a newer version brings it back.
    public void Forget() => _table = null;

    /// What any thread may then open. Itself for the main thread only.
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
