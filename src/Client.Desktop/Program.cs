using Client.Desktop;
using Engine.Scenes;

var options = new Options(Scene.Names);
return options.Read(args, out var exitCode) ? Player.Run(options, Scene.Open) : exitCode;
