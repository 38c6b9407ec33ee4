using TinyJSON;

namespace DevServer.Game;

/// <summary>Helpers for a request's parameters and for tables. A missing member reads as "" or 0.</summary>
public static class Nodes
{
    public static string Text(this Node param, string name)
    {
        var value = param[name];
        if (value.IsString()) return value.AsString();
        return value.IsAny() ? new Printer().String(value)! : "";
    }

    public static int Int(this Node param, string name) => param[name] is var value && value.IsAny() ? value.AsInt() : 0;

    /// <summary>
    /// Compares by content. ValueEquals isn't enough here: a number that was computed and the same one from a file are of different kinds.
    /// </summary>
    public static bool IsSameAs(this Node one, Node other)
    {
        if (one.IsNumber() && other.IsNumber()) return one.AsNumber() == other.AsNumber();
        if (one.IsArray() && other.IsArray())
            return one.Count == other.Count && one.AsArray().Zip(other.AsArray()).All(static pair => pair.First.IsSameAs(pair.Second));
        if (one.IsTable() && other.IsTable())
            return one.Count == other.Count && one.AsTable().All(row => row.Value.IsSameAs(other[row.Key]));
        return one.ValueEquals(other);
    }

    /// <summary>Adds a number to a list that doesn't hold it yet.</summary>
    public static void AddOnce(this Node list, int number)
    {
        if (!list.AsArray().Exists(known => known.AsInt() == number)) list.AsArray().Add(number);
    }
}
