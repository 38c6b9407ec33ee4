using Client.Desktop;
using DevServer;
using Engine;
using Engine.Scenes;
using Launcher;
using Launcher.Services;
using Packer.Publishing;
using Samples;

// The whole game in one process: it makes what has changed in the content, starts the sample server and plays.

var asked = new LaunchOptions();
var options = asked.Client;
if (!options.Read(args, out var exitCode)) return exitCode;
var isSample = Sample.Names.Contains(options.SceneName);

// The demonstration that plays the whole game has a data folder of its own, and empties it first.
var startsAnew = options.SceneName == "playthrough" && options.Data == null;
if (startsAnew) options.Data = Path.Combine(Folders.Content, "..", "out", "playthrough");
using var data = DataFolder.TryHold(options);
if (data == null) return 1;             // another game is using the folder, and the player has been told
if (startsAnew) data.Clear();

Steps.MeetsFaults = asked.Server.Faults.Count > 0;
if (options.Server != null) return Player.Run(options, Open);

if (!Directory.Exists(new PublishOptions(Folders.Content, "", "").Cache)) Console.Error.WriteLine("Only the first start takes this long.");
var server = isSample ? ForSample() : ForGame();
server = server with { Progress = new ProgressLine("Making models, pictures and sounds").Show };
return LocalGame.Play(options, server, Open, static running => DiagnosticsShow.Collected = running.Collector?.Folder);

// A demonstration always begins with a new player, and leaves the progress of the real game alone.
ServerOptions ForSample() => asked.Server with
{
    Overlay = Sample.FolderOf(options.SceneName),
    SharedOverlay = Sample.FolderOf("shared"),
    Clock = new ServerClock(),
    LeavesOutBroken = Sample.IsEditor(options.SceneName),
};

ServerOptions ForGame() => asked.Server with
{
    Players = LocalGame.InData(options, "players"),
    TellsEdits = !options.IsUnattended,
};

void Open(string scene)
{
    Player.CatchThreadFailures();
    StandIns.Offer();
    if (isSample) Sample.Open(scene);
    else Scene.Open(scene);
}
