using Engine.Objects;

namespace Engine.UI;

/// <summary>An entry in a canvas's drawing order: a graphic or a nested canvas.</summary>
interface ICanvasItem
{
    Transform Transform { get; }

    /// <summary>Goes before the tree order. It is 0 for nearly all items.</summary>
    int DrawDepth => 0;

    /// <summary>The block that holds the item; null while no canvas shows it. Only CanvasItems sets it.</summary>
    CanvasBlock? Block { get; set; }
}
