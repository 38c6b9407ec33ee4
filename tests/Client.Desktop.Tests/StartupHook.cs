using Engine;
using Engine.Frames;

/// <summary>
/// Throws on a thread of its own once the client runs. The runtime calls it in a process whose DOTNET_STARTUP_HOOKS names this assembly,
/// and requires this class name, without a namespace.
/// </summary>
static class StartupHook
{
    public const string Secret = "hunter2";

    public static void Initialize() => new Thread(Fail) { IsBackground = true }.Start();

    static void Fail()
    {
        SpinWait.SpinUntil(static () => Clock.Frame > 0);
        Log.Output = Console.Error;         // loading this assembly has redirected the log
        throw new InvalidOperationException("The worker lost token=" + Secret);
    }
}
