namespace Engine;

public enum LogKind { Info, Warning, Error }

/// <summary>
/// The program's log; every line goes through Write. Thread-safe.
/// The channel names the subsystem: "scene", "lua", "net".
/// A warning or error that keeps coming is printed once, and then only now and then with its count. Listeners hear every one.
/// </summary>
public static class Log
{
    static readonly Lock s_gate = new();
    static readonly LogRepeats s_repeats = new();
    [ThreadStatic] static bool s_inListener;

    /// <summary>Where lines are printed. Tests and tools put their own here.</summary>
    public static TextWriter Output { get; set; } = Console.Error;

    /// <summary>Hides the secrets in each text and stack, before it is printed or heard.</summary>
    public static Func<string, string>? Mask { get; set; }

    /// <summary>Called for every line, on the thread that logs. What a listener logs itself is printed, but reaches no listener.</summary>
    public static event Action<LogLine>? Written;

    public static void Info(string channel, string text) => Write(new LogLine(LogKind.Info, channel, text, null));

    public static void Warning(string channel, string text) => Write(new LogLine(LogKind.Warning, channel, text, null));

    /// <summary>The text says what failed, where, and what to do; the exception adds its message and stack.</summary>
    public static void Error(string channel, string text, Exception? error = null) =>
        Write(new LogLine(LogKind.Error, channel, error == null ? text : $"{text}: {error.Message}", error?.ToString()) { Error = error });

    /// <summary>A line that healthy runs write too, but that listeners must hear as an error. It is printed as "(routine)".</summary>
    public static void RoutineError(string channel, string text) =>
        Write(new LogLine(LogKind.Error, channel, text, null) { IsRoutine = true });

    /// <summary>The same for a line that listeners must hear as a warning.</summary>
    public static void RoutineWarning(string channel, string text) =>
        Write(new LogLine(LogKind.Warning, channel, text, null) { IsRoutine = true });

    /// <summary>Lets the next run in this process print every line again.</summary>
    internal static void ForgetRepeats()
    {
        lock (s_gate) s_repeats.Clear();
    }

    static void Write(LogLine line)
    {
        if (Mask is { } mask) line = line with { Text = mask(line.Text), Stack = line.Stack == null ? null : mask(line.Stack) };
        lock (s_gate)
        {
            var times = line.Kind == LogKind.Info ? 1 : s_repeats.Count(line.Text, Environment.TickCount64);
            if (times == 1) Print(line.ToString(), line.Stack);
            else if (LogRepeats.IsTold(times)) Print($"{line} ({times} times now)", null);
        }
        if (s_inListener || Written == null) return;
        s_inListener = true;
        try
        {
            Written.Invoke(line);
        }
        finally
        {
            s_inListener = false;
        }
    }

    static void Print(string text, string? stack)
    {
        try
        {
            Output.WriteLine(text);
            if (stack != null) Output.WriteLine(LogLine.Printable(stack));
        }
        catch (IOException)
        {
            // The console was sent to a file on a full disk. The line is lost there, but listeners still hear it.
        }
    }
}
