using Client.Desktop;
using DevServer;
using Engine;
using Engine.Scenes;
using Launcher;
using Launcher.Services;

// The published game in one process: it starts the sample server on assets that are ready, and plays.

Player.CatchThreadFailures();
var options = new Options(Scene.Names);
if (!options.Read(args, out var exitCode)) return exitCode;
using var data = DataFolder.TryHold(options);
if (data == null) return 1;
if (options.Server != null) return Player.Run(options, Open);

var server = new ServerOptions
{
    Content = Folders.Content,
    ReadyAssets = Path.Combine(Folders.Content, "assets"),
    Players = LocalGame.InData(options, "players"),
};
return LocalGame.Play(options, server, Open);

static void Open(string scene)
{
    StandIns.Offer();
    Scene.Open(scene);
}
