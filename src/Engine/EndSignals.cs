using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Hears when the program is asked to end: somebody presses Ctrl+C or closes its terminal, or the system shuts down. The program's main
/// loop then ends it in order, so that nothing stays unsaved, and no temporary file is left behind.
/// </summary>
public static class EndSignals
{
    /// <summary>The exit code after Ctrl+C: 128 and the signal's number.</summary>
    const int Interrupted = 130;

    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(1);

    /// <summary>Windows itself waits no longer when a console is closed.</summary>
    static readonly TimeSpan s_windowsPatience = TimeSpan.FromSeconds(5);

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
        if (s_registrations is not []) return;
        s_registrations = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }
            .Select(static signal => PosixSignalRegistration.Create(signal, Hear))];
        if (!OperatingSystem.IsWindows()) AppDomain.CurrentDomain.ProcessExit += static (_, _) => EndByInterrupt();
    }

    /// <summary>Call it before something that only the user can end, such as a message box of the system.</summary>
    public static void StopHeeding() => s_isUnheeded = true;

    /// <summary>
    /// Sends the signal of Ctrl+C once more when all is done and Main has returned: a shell ends the script that has started the program
    /// only if the signal itself ends the program.
    /// </summary>
    static void EndByInterrupt()
    {
        if (Environment.ExitCode != Interrupted) return;
        StopHeeding();
        raise(Interrupted - 128);
        WaitForEnd(s_patience);         // another thread handles the signal
    }

    /// <summary>Holds the calling thread until the program has ended, and the thread with it. After the limit, it goes on.</summary>
    static void WaitForEnd(TimeSpan limit)
    {
        using var end = new ManualResetEventSlim();
        end.Wait(limit);
    }

    [DllImport("libc")]
    static extern int raise(int signal);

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
        var isFirst = s_heard.TrySetResult(signal.Signal switch { PosixSignal.SIGHUP => 129, PosixSignal.SIGINT => Interrupted, _ => 143 });
        signal.Cancel = !s_isUnheeded && (isFirst || isHangUp);          // a shell may tell more than once that its terminal is closed
        if (!signal.Cancel) Forced?.Invoke();
        // Except after Ctrl+C, Windows ends the program as soon as this returns, and the main loop needs some time to end it in order.
        else if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT) WaitForEnd(s_windowsPatience);
    }
}
