namespace Client.UI.Framework.Handlers;

/// <summary>Whether a press may still become a click. With BasedOnDelta it may, until it moves past the click threshold.</summary>
enum ClickNotification { None, Always, BasedOnDelta }
