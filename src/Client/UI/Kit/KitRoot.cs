using Client.UI.Framework;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>The root of a tree of the older kit.</summary>
sealed class KitRoot : Behaviour
{
    /// <summary>The screen's height in the units of the objects below.</summary>
    [Setting] public int ActiveHeight { get; set; } = (int)ZVUISettings.DesignSize.Y;
}
