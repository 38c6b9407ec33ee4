using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>Marks an object whose FormParams add their values to the messages of the buttons and handlers below it.</summary>
sealed class Form : Behaviour;
