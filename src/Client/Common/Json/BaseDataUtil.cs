/*
 * Reads JSONObjects into lists, maps and records, and writes those back as JSON. The callback
 * overload of TryParse walks the value; the Read helpers and ReadAll collect what it passes on,
 * and the public overloads mostly just pick the converters for keys and values. The Write helpers
 * build a new array or object through AddField. Plain values are strict, so a single bad one
 * throws, while a record that refuses its JSON is left out and turns the result false.
 */
using System.Globalization;

namespace Client.Common.Json;

/// <summary>
/// Converts between JSONObjects and plain collections. A value or key of the wrong type throws, and leaves the output alone.
/// </summary>
static class BaseDataUtil
{
    /// <summary>
    /// Calls back for each array element (with a null key) or each object member. Returns false for any other JSON value.
    /// </summary>
    public static bool TryParse(JSONObject? json, Callback<string?, JSONObject?> callback)
    {
        if (json is { IsArray: true })
        {
            for (var index = 0; index < json.list_count; index++) callback(null, json[index]);
            return true;
        }
        // Null and single values such as 5 end here without a callback. An empty array or object
        // counts as read and gives true.
        if (json is not { IsTable: true }) return false;
        // Going by name avoids index access to members, which is O(n) for each one. The list is
        // cached in the wrapper, so a member removed through another wrapper still has its name
        // here, and its value arrives as null.
        var keys = json.keys;
        for (var index = 0; index < keys.Count; index++) callback(keys[index], json[keys[index]]);
        return true;
    }

    // The list overloads accept the values of either an array or an object.
    public static bool TryParse(JSONObject? json, out List<int> list) => Read(json, out list, value => value.AsInt);
    public static bool TryParse(JSONObject? json, out List<long> list) => Read(json, out list, value => value.AsLong);
    /// <summary>
    /// The number is narrowed from a double, so only about 7 significant digits survive.
    /// </summary>
    public static bool TryParse(JSONObject? json, out List<float> list) => Read(json, out list, value => value.AsFloat);
    public static bool TryParse(JSONObject? json, out List<string> list) => Read(json, out list, value => value.AsString);

    /// <summary>
    /// Maps with int or long keys parse the member names: {"7": 1} gives the key 7. A name such as
    /// "x" throws a FormatException, and one too large for the key type an OverflowException.
    /// </summary>
    public static bool TryParse(JSONObject? json, out Dictionary<int, int> map) => Read(json, out map, ToInt, value => value.AsInt);
    public static bool TryParse(JSONObject? json, out Dictionary<int, long> map) => Read(json, out map, ToInt, value => value.AsLong);
    public static bool TryParse(JSONObject? json, out Dictionary<int, string> map) => Read(json, out map, ToInt, value => value.AsString);
    public static bool TryParse(JSONObject? json, out Dictionary<long, int> map) => Read(json, out map, ToLong, value => value.AsInt);
    public static bool TryParse(JSONObject? json, out Dictionary<long, long> map) => Read(json, out map, ToLong, value => value.AsLong);
    public static bool TryParse(JSONObject? json, out Dictionary<long, string> map) => Read(json, out map, ToLong, value => value.AsString);
    public static bool TryParse(JSONObject? json, out Dictionary<string, int> map) => Read(json, out map, key => key, value => value.AsInt);
    public static bool TryParse(JSONObject? json, out Dictionary<string, long> map) =>
        Read(json, out map, key => key, value => value.AsLong);
    public static bool TryParse(JSONObject? json, out Dictionary<string, float> map) =>
        Read(json, out map, key => key, value => value.AsFloat);
    public static bool TryParse(JSONObject? json, out Dictionary<string, double> map) =>
        Read(json, out map, key => key, value => value.AsDouble);
    public static bool TryParse(JSONObject? json, out Dictionary<string, string> map) =>
        Read(json, out map, key => key, value => value.AsString);

    // The ToJson overloads parse strings as AddField does: "5" becomes a number.
    public static JSONObject ToJson(List<int>? list) => Write(list, (json, value) => json.AddField(value));
    public static JSONObject ToJson(List<long>? list) => Write(list, (json, value) => json.AddField(value));
    /// <summary>
    /// The float is widened to a double on the way: 0.1f goes in as about 0.10000000149.
    /// </summary>
    public static JSONObject ToJson(List<float>? list) => Write(list, (json, value) => json.AddField(value));
    /// <summary>
    /// A text list may change its types on a round trip: "5" is stored as a number, which the
    /// List&lt;string&gt; overload of TryParse then rejects by throwing, while "1.10" stays a text.
    /// </summary>
    public static JSONObject ToJson(List<string>? list) => Write(list, (json, value) => json.AddField(value));

    public static JSONObject ToJson(Dictionary<int, int>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<long, int>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<string, int>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<int, long>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<long, long>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<string, long>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<int, string>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<long, string>? map) => Write(map, (json, key, value) => json.AddField(key, value));
    public static JSONObject ToJson(Dictionary<string, string>? map) => Write(map, (json, key, value) => json.AddField(key, value));

    /// <summary>
    /// Write formats keys with the invariant culture too, so they survive a round trip whatever the
    /// regional settings are.
    /// </summary>
    static int ToInt(string key) => int.Parse(key, CultureInfo.InvariantCulture);
    static long ToLong(string key) => long.Parse(key, CultureInfo.InvariantCulture);

    static bool Read<T>(JSONObject? json, out List<T> list, Func<JSONObject, T> toValue)
    {
        // The values go into a local because a lambda can't capture an out parameter. The output
        // is set only after the walk, so a converter that throws leaves the caller's variable as
        // it was. If the JSON is no collection, the output is an empty list.
        List<T> values = [];
        var isRead = TryParse(json, (key, value) => values.Add(toValue(Present(key, value))));
        list = values;
        return isRead;
    }

    static bool Read<TKey, T>(JSONObject? json, out Dictionary<TKey, T> map, Func<string, TKey> toKey,
        Func<JSONObject, T> toValue) where TKey : notnull
    {
        Dictionary<TKey, T> values = [];
        // Add refuses a key that is already there, so {"1": 5, "01": 6} throws an
        // ArgumentException for an int map instead of letting the last value win.
        var isRead = TryParse(json, (key, value) => values.Add(toKey(Named(key)), toValue(Present(key, value))));
        map = values;
        return isRead;
    }

    /// <summary>
    /// This is called per element, so an empty array never gets here and reads as an empty map.
    /// </summary>
    static string Named(string? key) => key ?? throw new ArgumentException("An array has no keys to make a map from.");

    static JSONObject Present(string? key, JSONObject? value) =>
        value ?? throw new KeyNotFoundException($"The member {key} was removed without a SetKeys.");

    static JSONObject Write<T>(List<T>? list, Action<JSONObject, T> add)
    {
        // A null list gives an empty array, not a JSON null. The map version below likewise gives
        // an empty object.
        var json = new JSONObject(JSONObject.Type.ARRAY);
        foreach (var value in list ?? []) add(json, value);
        return json;
    }

    static JSONObject Write<TKey, T>(Dictionary<TKey, T>? map, Action<JSONObject, string, T> add) where TKey : notnull
    {
        var json = new JSONObject(JSONObject.Type.OBJECT);
        foreach (var (key, value) in map ?? []) add(json, Convert.ToString(key, CultureInfo.InvariantCulture)!, value);
        return json;
    }

    // ---- collections of records. Unreadable records are skipped, and make the result false.

    public static bool TryParse<T>(JSONObject? json, out T t) where T : BaseData, new()
    {
        // The record is created before the attempt, so after a false result the caller still gets
        // one, holding whatever its TryParse had set by then.
        t = new T();
        return t.TryParse(json);
    }

    public static bool TryParse<T>(JSONObject? json, out List<T> list) where T : BaseData, new()
    {
        List<T> records = [];
        list = records;
        // The callback fills the list through the local, and the out parameter refers to the same
        // list.
        return ReadAll<string?, T>(json, name => name, (_, record) => records.Add(record));
    }

    public static bool TryParse<T>(JSONObject? json, out Dictionary<int, T> map) where T : BaseData, new() => Read(json, out map, ToInt);
    public static bool TryParse<T>(JSONObject? json, out Dictionary<long, T> map) where T : BaseData, new() => Read(json, out map, ToLong);
    public static bool TryParse<T>(JSONObject? json, out Dictionary<string, T> map) where T : BaseData, new() =>
        Read(json, out map, key => key);

    public static JSONObject ToJson<T>(T? t) where T : BaseData => new(t?.ToString());
    /// <summary>
    /// Unlike the single record above, an entry must not be null, since ToString is called on it
    /// directly.
    /// </summary>
    public static JSONObject ToJson<T>(List<T>? list) where T : BaseData => Write(list, (json, record) => json.AddField(record.ToString()));
    public static JSONObject ToJson<T>(Dictionary<int, T>? map) where T : BaseData => Write(map, Add);
    public static JSONObject ToJson<T>(Dictionary<long, T>? map) where T : BaseData => Write(map, Add);
    public static JSONObject ToJson<T>(Dictionary<string, T>? map) where T : BaseData => Write(map, Add);

    /// <summary>
    /// AddField parses the text, so a record that prints as {"a":1} becomes a nested object and not
    /// a quoted string.
    /// </summary>
    static void Add<T>(JSONObject json, string key, T record) where T : BaseData => json.AddField(key, record.ToString());

    static bool Read<TKey, T>(JSONObject? json, out Dictionary<TKey, T> map,
        Func<string, TKey> toKey) where TKey : notnull where T : BaseData, new()
    {
        Dictionary<TKey, T> records = [];
        map = records;
        return ReadAll<TKey, T>(json, key => toKey(Named(key)), records.Add);
    }

    static bool ReadAll<TKey, T>(JSONObject? json, Func<string?, TKey> toKey, Action<TKey, T> add) where T : BaseData, new()
    {
        var all = true;
        return TryParse(json, (name, value) =>
        {
            // The key is converted before the record is read, so a bad name throws even where the
            // record itself would have been skipped.
            var key = toKey(name);
            // If the second of three array elements is refused, the list holds two records and the
            // result is false, so positions in the list need not match those in the JSON. There is
            // no check for a missing value here: the record gets the null and has to deal with it.
            if (TryParse(value, out T record)) add(key, record);
            else all = false;
        }) && all;
    }
}
