using System.Collections;
using System.Numerics;
using Client.City.Paths;
using Client.Common;
using Client.Common.Json;
using Engine.Lua;
using Engine.Objects;

namespace Client.City.Figures.Managers;

/// <summary>
/// The parameters of a request to a walk manager. Objects are entries of the table, and plain values are fields of the JSON text in its
/// entry "str". Reading a value that is required and missing throws an ArgumentException, which reaches the sender.
/// </summary>
readonly struct WalkRequest(Hashtable table)
{
    readonly JSONObject? _json = table["str"] is string text && new JSONObject(text) is { IsTable: true } json ? json : null;

    /// <summary>The figure's object; null if it is missing or destroyed.</summary>
    public Transform? Trans => (table["trans"] as Transform).OrNull();

    public float Speed => Float("speed") is > 0 and var speed
        ? speed
        : throw new ArgumentException("The request's \"speed\" must be above 0");

    public bool IgnoresDiagonals => Int("ignore_diagonal") == 1;

    public float IdleTime => Float("standby_interval");

    public GridCell CurrentCell => new(Int("current_grid_x"), Int("current_grid_y"));

    // ---- fields of "str"

    public bool Has(string name) => _json?.HasField(name) == true;

    public float Float(string name) => Field(_json, name).AsFloat;

    public int Int(string name) => (int)Field(_json, name).AsDouble;

    public int? OptionalInt(string name) => Has(name) ? Int(name) : null;

    public bool? OptionalBool(string name) => Has(name) ? Field(_json, name).AsBool : null;

    public WalkState? OptionalState(string name) => (WalkState?)OptionalInt(name);

    public bool IsEmptyList(string name) => Has(name) && !Elements(name).Any();

    /// <summary>The ids of "grid_list"; none if it is missing.</summary>
    public List<int> GridList() => Has("grid_list") ? [.. Elements("grid_list").Select(id => (int)id.AsDouble)] : [];

    /// <summary>The elements of "path": "x" and "y" of a cell, and its place "Pos", whose height may be left out.</summary>
    public List<PathPoint> Path() => [.. Elements("path").Select(point =>
    {
        var place = Field(point, "Pos");
        return new PathPoint(
            new GridCell((int)Field(point, "x").AsDouble, (int)Field(point, "y").AsDouble),
            new Vector3(Field(place, "x").AsFloat, place.HasField("y") ? Field(place, "y").AsFloat : 0, Field(place, "z").AsFloat));
    })];

    /// <summary>Scripts encode an empty list as {}, so anything but an array counts as empty.</summary>
    IEnumerable<JSONObject> Elements(string name) =>
        Field(_json, name) is { IsArray: true } list ? list.AsArray.Select(node => new JSONObject(node)) : [];

    static JSONObject Field(JSONObject? json, string name) =>
        json?.HasField(name) == true ? json[name]! : throw new ArgumentException($"The request's \"str\" lacks the field \"{name}\"");

    // ---- entries of the table

    public T Entry<T>(string name) =>
        table[name] is T value ? value : throw new ArgumentException($"The request needs an entry \"{name}\" of the type {typeof(T).Name}");

    public Callback<T, T>? Callback<T>() => table["callback"] switch
    {
        null => null,
        LuaFunction function => (first, second) => Call(function, first, second),
        _ => Entry<Callback<T, T>>("callback"),
    };

    public Callback? IdleCallback() => table["idle_callback"] switch
    {
        null => null,
        LuaFunction function => () => Call(function),
        _ => Entry<Callback>("idle_callback"),
    };

    static void Call(LuaFunction function, params ReadOnlySpan<object?> arguments)
    {
        if (function.CanBeUsed()) function.Call(arguments);
    }
}
