using Client.Desktop;
using Engine.Scenes;

Player.CatchThreadFailures();
var options = new Options(Scene.Names);
return options.Read(args, out var exitCode) ? Player.Run(options, Scene.Open) : exitCode;
