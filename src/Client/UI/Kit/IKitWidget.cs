using Engine;
using Engine.Drawing;
using Engine.UI.Layout;

namespace Client.UI.Kit;

/// <summary>
/// A widget of the older kit. Each is a graphic of the engine's canvas, but pointers don't hit it there: the kit finds
/// touched objects by their colliders. KitWidgetSize adds width, height and pivot.
/// </summary>
interface IKitWidget
{
    RectTransform RectTransform { get; }

    Color Color { get; set; }

    Texture? MainTexture { get; }

    /// <summary>Within a panel, a widget of greater depth is drawn on top; equal ones follow the order of the tree.</summary>
    int Depth { get; set; }
}
