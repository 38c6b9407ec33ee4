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

    /// <summary>Adds a number to a list that doesn't hold it yet.</summary>
    public static void AddOnce(this Node list, int number)
    {
        if (!list.AsArray().Exists(known => known.AsInt() == number)) list.AsArray().Add(number);
    }
}
