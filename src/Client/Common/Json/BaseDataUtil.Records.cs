/*
 * Turns JSON arrays and objects into lists and maps of records, and writes such collections back
 * as JSON. Reading runs through ReadAll, which walks the value with the callback overload of
 * TryParse and lets each new record fill itself; for maps, the member name is converted into the
 * key first. Writing uses the text of each record's ToString, which is parsed into nodes again.
 */
namespace Client.Common.Json;

/// <summary>Conversions for collections of records. Unreadable records are skipped and make the result false.</summary>
partial class BaseDataUtil
{
    public static bool TryParse<T>(JSONObject? json, out T t) where T : BaseData, new()
    {
        t = new T();
        return t.TryParse(json);
    }

    public static bool TryParse<T>(JSONObject? json, out List<T> list) where T : BaseData, new()
    {
        List<T> records = [];
        list = records;
        return ReadAll<string?, T>(json, name => name, (_, record) => records.Add(record));
    }

    public static bool TryParse<T>(JSONObject? json, out Dictionary<int, T> map) where T : BaseData, new() => Read(json, out map, ToInt);
    public static bool TryParse<T>(JSONObject? json, out Dictionary<long, T> map) where T : BaseData, new() => Read(json, out map, ToLong);
    public static bool TryParse<T>(JSONObject? json, out Dictionary<string, T> map) where T : BaseData, new() =>
        Read(json, out map, key => key);

    /// <summary>
    /// A null record becomes a JSON null, because the constructor makes one from a null string.
    /// </summary>
    public static JSONObject ToJson<T>(T? t) where T : BaseData => new(t?.ToString());
    public static JSONObject ToJson<T>(List<T>? list) where T : BaseData => Write(list, (json, record) => json.AddField(record.ToString()));
    public static JSONObject ToJson<T>(Dictionary<int, T>? map) where T : BaseData => Write(map, Add);
    public static JSONObject ToJson<T>(Dictionary<long, T>? map) where T : BaseData => Write(map, Add);
    public static JSONObject ToJson<T>(Dictionary<string, T>? map) where T : BaseData => Write(map, Add);

    static void Add<T>(JSONObject json, string key, T record) where T : BaseData => json.AddField(key, record.ToString());

    static bool Read<TKey, T>(JSONObject? json, out Dictionary<TKey, T> map,
        Func<string, TKey> toKey) where TKey : notnull where T : BaseData, new()
    {
        Dictionary<TKey, T> records = [];
        map = records;
        // An array with elements throws in Named, as they have no names, while an empty array
        // gives an empty map and true.
        return ReadAll<TKey, T>(json, key => toKey(Named(key)), records.Add);
    }

    static bool ReadAll<TKey, T>(JSONObject? json, Func<string?, TKey> toKey, Action<TKey, T> add) where T : BaseData, new()
    {
        var all = true;
        // The walk stands to the left of the &&, so it has finished by the time all is read.
        return TryParse(json, (name, value) =>
        {
            var key = toKey(name);
            if (TryParse(value, out T record)) add(key, record);
            else all = false;
        }) && all;
    }
}
