namespace Client.UI.Framework.Handlers;

/// <summary>The device that a PointerCamera heard last. It starts with Controller, which means none yet.</summary>
enum ControlScheme { Mouse, Touch, Controller }
