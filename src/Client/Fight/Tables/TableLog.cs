using Engine;

namespace ZorvGame;

/// <summary>Where tables report mistakes in their data: the log, unless the calling thread is collecting them.</summary>
static class TableLog
{
    const string Channel = "tables";

    [ThreadStatic] static List<string>? s_collected;

    public static void Error(string text)
    {
        if (s_collected != null) s_collected.Add(text);
        else Log.Error(Channel, text);
    }

    /// <summary>Writes through the fight game's tagged logger.</summary>
    public static void Error(string tag, string text)
    {
        if (s_collected != null) s_collected.Add($"{tag}::{text}");
        else Debuger.LogError(tag, text);
    }

    /// <summary>A line at the error level that reports no mistake.</summary>
    public static void RoutineError(string text) => Log.RoutineError(Channel, text);

    public static void Warning(string text)
    {
        if (s_collected != null) s_collected.Add(text);
        else Log.Warning(Channel, text);
    }

    /// <summary>
    /// Runs the work, and returns its table errors and warnings instead of logging them. The packer checks its
    /// result this way, beside a running client.
    /// </summary>
    public static List<string> Collect(Action work)
    {
        List<string> collected = [];
        s_collected = collected;
        try
        {
            work();
        }
        finally
        {
            s_collected = null;
        }
        return collected;
    }
}
