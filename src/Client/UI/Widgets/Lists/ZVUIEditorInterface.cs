namespace Client.UI.Widgets.Lists;

/// <summary>A control that the window builder can give preview content.</summary>
interface ZVUIEditorInterface
{
    /// <summary>Does nothing in a running game.</summary>
    void UseEditorValue();
}
