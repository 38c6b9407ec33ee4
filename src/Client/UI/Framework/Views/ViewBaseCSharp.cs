namespace Client.UI.Framework.Views;

/// <summary>The base of a compiled window. Input in such a window goes to the message bus.</summary>
sealed class ViewBaseCSharp : ViewBase;
