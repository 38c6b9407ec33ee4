using TinyJSON;

namespace DevServer.Game;

/// <summary>Reads a request's parameters. A missing one is "" or 0.</summary>
public static class Parameters
{
    public static string Text(this Node param, string name) => param[name] is var value && value.IsString() ? value.AsString() : value.IsAny() ? new Printer().String(value)! : "";

    public static int Int(this Node param, string name) => param[name] is var value && value.IsAny() ? value.AsInt() : 0;
}
