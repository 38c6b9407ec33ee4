using Engine;
using TinyJSON;

namespace Client.Common.Json;

/// <summary>Access to object members and array elements. A call on the wrong JSON type is logged and changes nothing.</summary>
partial class JSONObject
{
    internal const string NoObject = "ERROR! OBJ IS NULL,DO NOT TRY TO ADD A NULL VALUE.";

    public int list_count => m_tiny_node.Count;
    public int keys_count => m_tiny_node.Count;

    /// <summary>The member of that name, or null.</summary>
    public JSONObject? this[string? name] => GetField(name);

    /// <summary>The array element or object member at the index.</summary>
    public JSONObject? this[int index] => GetListAt(index);

    public JSONObject? GetField(string? name) =>
        name != null && m_tiny_node[name] is var value && value.IsAny() ? new JSONObject(value) : null;

    public bool HasField(string? name) => name != null && m_tiny_node[name].IsAny();

    public JSONObject? GetIndex(int index) => GetListAt(index);
    public JSONObject? list_at(int index) => GetListAt(index);

    /// <summary>
    /// The element or member at the index. Out of range, an array gives a JSON null and an object gives null. It is
    /// O(n) on objects, so loop over keys there.
    /// </summary>
    public JSONObject? GetListAt(int index)
    {
        if (IsArray) return new JSONObject(m_tiny_node[index]);
        return IsTable && (uint)index < (uint)keys_count ? new JSONObject(AsTable.Values.ElementAt(index)) : null;
    }

    /// <summary>The member name at the index, or "" if out of range. It is O(n), so loop over keys instead.</summary>
    public string keys_at(int index) => IsTable && (uint)index < (uint)keys_count ? AsTable.Keys.ElementAt(index) : "";

    /// <summary>
    /// The member names in order, cached. Changes through this wrapper update the list; after other changes, call SetKeys.
    /// </summary>
    public JsonBetterList<string> keys
    {
        get
        {
            if (m_keys == null) SetKeys();
            return m_keys!;
        }
    }

    public void SetKeys()
    {
        var names = m_keys ?? [];
        names.Clear();
        if (IsTable) names.AddRange(AsTable.Keys);
        m_keys = names;
    }

    /// <summary>Refreshes the cached key list only if it exists, so that adding many members doesn't rebuild it each time.</summary>
    void UpdateKeys()
    {
        if (m_keys != null) SetKeys();
    }

    public void Add(JSONObject? obj)
    {
        if (obj == null) Log.Error(Channel, NoObject);
        else if (!IsArray) Log.Error(Channel, "tried to add an object to a non-array JSONObject1.");
        else AsArray.Add(obj.m_tiny_node);
    }

    public void AddField(bool val) => Add(new JSONObject(val));
    public void AddField(double val) => Add(new JSONObject(val));
    public void AddField(int val) => Add(new JSONObject(val));
    public void AddField(long val) => Add(new JSONObject(WholeNumber(val)));
    public void AddField(string? val) => Add(FromText(val));
    public void AddField(JSONObject? val) => Add(val);

    public void AddField(string name, bool val) => AddField(name, new JSONObject(val));
    public void AddField(string name, double val) => AddField(name, new JSONObject(val));
    public void AddField(string name, int val) => AddField(name, new JSONObject(val));
    public void AddField(string name, long val) => AddField(name, new JSONObject(WholeNumber(val)));
    public void AddField(string name, string? val) => AddField(name, FromText(val));

    public void AddField(string name, JSONObject? obj)
    {
        if (obj == null) Log.Error(Channel, NoObject);
        else if (!IsTable) Log.Warning(Channel, "tried to add a field to a non-object JSONObject1.");
        else
        {
            AsTable[name] = obj.m_tiny_node;
            UpdateKeys();
        }
    }

    public void SetField(string name, JSONObject? obj) => AddField(name, obj);

    /// <summary>Sets an array element. A gap before the index is filled with nulls.</summary>
    public void SetField(int index, JSONObject? obj)
    {
        if (obj == null) Log.Error(Channel, NoObject);
        else if (!IsArray) Log.Warning(Channel, "tried to add a field to a non-ARRAY JSONObject1.");
        else m_tiny_node[index] = obj.m_tiny_node;
    }

    public void RemoveField(string name)
    {
        if (!IsTable) Log.Warning(Channel, $"tried to remove the field {name} from a non-object JSONObject1.");
        else
        {
            m_tiny_node.Remove(name);
            UpdateKeys();
        }
    }

    public void Clear()
    {
        m_tiny_node.Clear();
        UpdateKeys();
    }

    /// <summary>Adds the members that this object lacks.</summary>
    public void AddTotalField(JSONObject? obj) => AddAll(obj, replace: false);

    public void MergeTotalField(JSONObject? obj) => AddAll(obj, replace: true);

    void AddAll(JSONObject? obj, bool replace)
    {
        if (obj is not { IsTable: true } || !IsTable)
        {
            Log.Error(Channel, "cur JSONObject can't merge");
            return;
        }
        foreach (var (name, value) in obj.AsTable)
            if (replace || !AsTable.ContainsKey(name)) AsTable[name] = value;
        UpdateKeys();
    }

    /// <summary>Merges an update in binary JSON. Returns false, and changes nothing, if the data is empty or damaged.</summary>
    public bool Merge(byte[]? incre_data)
    {
        if (incre_data is not { Length: > 0 }) return false;
        try
        {
            m_tiny_node = m_parser.LoadBinary(incre_data, m_tiny_node);
        }
        catch (ArgumentException error)
        {
            Log.Error(Channel, "JSON FORMAT ERROR2!", error);
            return false;
        }
        if (IsTable) UpdateKeys();
        return true;
    }

    /// <summary>
    /// Stores an integer as a double if it has at most 15 digits, because AsInt can't read long nodes. Larger ones stay longs.
    /// </summary>
    static Node WholeNumber(long val) => val is > -DoubleLimit and < DoubleLimit ? Node.NewNumber(val) : Node.NewLong(val);
}
