using Client.Desktop;
using Client.Tools;
using DevServer;
using Engine;
using Engine.Scenes;
using Launcher;
using Launcher.Services;
using Packer.Publishing;
using Samples;

// The whole game in one process: packs what has changed, starts the sample server and plays.

var serverOptions = new ServerOptions { Content = Folders.Content };
var options = new Options([.. Scene.Names, .. Sample.Names],
    new("--game-port", "N", "the sample server's socket port; 0 takes a free one",
        v => Options.IsPort(v, out var port) && Set(serverOptions with { GamePort = port })),
    new("--asset-port", "N", "the sample server's HTTP port; 0 takes a free one",
        v => Options.IsPort(v, out var port) && Set(serverOptions with { AssetPort = port })),
    new("--project", "FOLDER", "where a tool's scene reads and writes; content/tools if not said", v => (ProjectFolder.Given = v) != ""),
    new("--file", "PATH", "the XML file that the scene xml shows", v => (XmlShow.GivenFile = v) != ""),
    new("--collect", "FOLDER", "where the sample server writes what the client reports; \"collected\" in the data folder if not said",
        v => v != "" && Set(serverOptions with { Collect = v })),
    new("--service", "OUTCOME",
        $"how a stand-in answers: \"ads succeed gdpr\", \"google fail 2\" (seconds), cancel, silent or ask. Stand-ins: {StandIns.Names}",
        StandIns.Set),
    new("--fault", "FAULT", "makes the sample server misbehave: \"drop player_info 1\"",
        v => Set(serverOptions with { Faults = [.. serverOptions.Faults, v] })))
{
    SceneName = "start",
};
if (!options.Read(args, out var exitCode)) return exitCode;

Steps.MeetsFaults = serverOptions.Faults.Count > 0;
var isSample = Sample.Names.Contains(options.SceneName);
var startsAnew = options.SceneName == "playthrough" && options.Data == null;
if (startsAnew) options.Data = Path.Combine(Folders.Content, "..", "out", "playthrough");
using var data = DataFolder.TryHold(options);
if (data == null) return 1;
if (startsAnew) data.Clear();

// A sample scene always begins with a new player, and leaves the progress of the real game alone.
serverOptions = isSample
    ? serverOptions with { Overlay = Sample.FolderOf(options.SceneName), SharedOverlay = Sample.FolderOf("shared"),
        Clock = new ServerClock(), LeavesOutBroken = Sample.IsEditor(options.SceneName) }
    : serverOptions with { Players = LocalGame.InData(options, "players"), TellsEdits = options is { Headless: false, Screenshot: null } };
if (options.Server != null) return Player.Run(options, Open);
var makesAll = !Directory.Exists(new PublishOptions(serverOptions.Content, "", "").Cache);
if (makesAll) Console.Error.WriteLine("Only the first start takes this long.");
serverOptions = serverOptions with { Progress = new ProgressLine("Making models, pictures and sounds").Show };
return LocalGame.Play(options, serverOptions, Open, static server => DiagnosticsShow.Collected = server.Collector?.Folder, makesAll);

void Open(string name)
{
    Player.CatchThreadFailures();
    StandIns.Offer();
    if (isSample) Sample.Open(name);
    else Scene.Open(name);
}

bool Set(ServerOptions changed)
{
    serverOptions = changed;
    return true;
}
