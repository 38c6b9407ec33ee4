using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Hears when the program is asked to end: somebody presses Ctrl+C or closes its terminal, or the system shuts down. The program's main
/// loop then ends it in order, so that nothing stays unsaved, and no temporary file is left behind.
/// </summary>
public static class EndSignals
{
    static readonly TaskCompletionSource<int> s_heard = new(TaskCreationOptions.RunContinuationsAsynchronously);
    static PosixSignalRegistration[] s_registrations = [];
    static volatile bool s_isUnheeded;

    /// <summary>Done as soon as the program has been asked to end. The result is the exit code that shells expect then.</summary>
    public static Task<int> Heard => s_heard.Task;

    /// <summary>
    /// Called when the program is asked again, or while nobody heeds the signals. It ends at once after this, and no other code runs.
    /// </summary>
    public static event Action? Forced;

    /// <summary>From now on, the program ends in order. Whoever calls this watches Heard.</summary>
    public static void Listen()
    {
        if (s_registrations is [])
            s_registrations = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }
                .Select(static signal => PosixSignalRegistration.Create(signal, Hear))];
    }

    /// <summary>Call it before something that only the user can end, such as a message box of the system.</summary>
    public static void StopHeeding() => s_isUnheeded = true;

    static void Hear(PosixSignalContext signal)
    {
        var isHangUp = signal.Signal == PosixSignal.SIGHUP;
        if (isHangUp)
        {
            // The terminal has been closed, and whoever prints there now would fail.
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            Log.Output = TextWriter.Null;
        }
        var isFirst = s_heard.TrySetResult(128 + signal.Signal switch { PosixSignal.SIGHUP => 1, PosixSignal.SIGINT => 2, _ => 15 });
        signal.Cancel = !s_isUnheeded && (isFirst || isHangUp);          // a shell may tell more than once that its terminal is closed
        if (!signal.Cancel) Forced?.Invoke();
    }
}
