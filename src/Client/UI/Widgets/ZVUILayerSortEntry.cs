using Engine.Drawing.Painting;
using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>
/// Remembers where a canvas or renderer stands within its window, and sits on the same object. A template should save
/// one for each nested canvas: a canvas that is met without one has its sorting order taken as a number of steps.
/// </summary>
sealed class ZVUILayerSortEntry : Behaviour
{
    [Setting] public Drawable? renderComp;

    /// <summary>Extra steps of CANVAS_SPACING, as the last AdaptEffect gave them.</summary>
    [Setting] public int order;

    /// <summary>For a canvas, its steps above the window. For a renderer, the sorting order that the effect's author gave it.</summary>
    [Setting] public int originOrder;

    /// <summary>For a canvas, extra steps for all renderers whose nearest canvas it is.</summary>
    [Setting] public int childrenOffset;

    /// <summary>The adapter that last registered it. A pooled effect may move on to another window.</summary>
    internal ZVUILayerAdapter? Owner { get; set; }

    protected override void Awake() => SceneObject.GetAbove<ZVUILayerAdapter>(activeOnly: false)?.AddSortEntry(this);
}
