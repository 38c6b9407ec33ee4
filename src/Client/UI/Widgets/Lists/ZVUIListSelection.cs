using Engine.Objects;

namespace Client.UI.Widgets.Lists;

/// <summary>Sits on a list view's selection marker, and says where in the selected row it goes.</summary>
sealed class ZVUIListSelection : Behaviour
{
    /// <summary>The template whose preview shows the marker.</summary>
    [Setting] public string itemName = "";

    /// <summary>The marker's parent below the row; empty for the row itself.</summary>
    [Setting] public string? path;

    /// <summary>The marker's place among that parent's children. Where there is no such place, it is the last.</summary>
    [Setting] public int siblingIndex;
}
