using Client.Common.Files;
using Client.Desktop;
using DevServer;
using Engine;

namespace Launcher;

/// <summary>Plays against a sample server in the same process.</summary>
static class LocalGame
{
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(5);

    /// <summary>Returns the program's exit code. Progress and reports lie in the data folder.</summary>
    /// <param name="playing">Hears of the server before the game starts.</param>
    public static int Play(Options options, ServerOptions server, Action<string> openScene, Action<SampleServer>? playing = null)
    {
        using var temporary = new TemporaryFiles();
        EndSignals.Forced += temporary.Dispose;
        EndSignals.Listen();
        SampleServer? running = null;
        var failure = "";
        var prepared = 0f;              // set by the server's threads while the game's shows it
        var starting = Task.Run(Start);
        // A player watches in the window how the server starts. Where nobody does, the game waits for it.
        var canPlay = !options.IsUnattended || Task.WaitAny(starting, EndSignals.Heard) == 0 && starting.Result != null;
        var exitCode = 1;
        if (canPlay) exitCode = Player.Run(options, openScene, new StartingServer(starting, () => prepared));
        else if (EndSignals.Heard.IsCompleted) exitCode = EndSignals.Heard.Result;
        // The player has left, and needn't wait for a long first start: the next one goes on with what has been made. A server that is as
        // good as ready ends in order.
        if (!starting.Wait(s_patience)) return exitCode;
        if (starting.Result == null && !EndSignals.Heard.IsCompleted) Player.TellFailure(options, failure);
        running?.Dispose();
        return exitCode;

        ServerAddresses? Start()
        {
            var data = Folders.DataPath(options.Data);
            server = server with
            {
                Collect = server.Collect ?? InData(options, "collected"),
                SpareCache = NoAccess.To(data) ? null : Path.Combine(data, "made"),
                EventPort = options.EventPort,
            };
            running = SampleServer.TryStart(server with { Progress = Tell }, out failure);
            if (running == null) return null;
            playing?.Invoke(running);
            return new(running.GameAddress, running.WebAddress, running.Collector?.EventPort, running.Assets.ShippedFolder);
        }

        void Tell(int done, int all)
        {
            prepared = (float)done / all;
            server.Progress?.Invoke(done, all);
        }
    }

    /// <summary>A folder in the data folder. Null if it can't be made, which is the client's error to report.</summary>
    public static string? InData(Options options, string name)
    {
        try
        {
            return Folders.CreatePrivate(Path.Combine(Folders.CreateData(options.Data), name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
