/*
 * Runs the player if the options and the data folder allow it.
 */
using Client.Desktop;
using Engine.Scenes;

Player.CatchThreadFailures();
var options = new Options(Scene.Names);
if (!options.Read(args, out var exitCode)) return exitCode;
// Stays held until Run has returned.
using var data = DataFolder.TryHold(options);
return data == null ? 1 : Player.Run(options, Scene.Open);
