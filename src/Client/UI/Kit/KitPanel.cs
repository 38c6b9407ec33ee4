using Client.UI.Framework;
using Engine.Objects;
using Engine.UI;

namespace Client.UI.Kit;

/// <summary>The older kit's panel. It draws the widgets below it through a canvas, which it adds to its object.</summary>
sealed class KitPanel : UIPart
{
    Canvas? _canvas;

    [Setting] public int SortingLayer { get; set => Change(ref field, value); }
    [Setting] public int SortingOrder { get; set => Change(ref field, value); }

    protected override void Awake()
    {
        _canvas = SceneObject.GetOrAdd<Canvas>();
        _canvas.OverrideSorting = true;
        Sort();
    }

    void Change(ref int field, int value)
    {
        field = value;
        Sort();
    }

    void Sort()
    {
        if (_canvas != null) (_canvas.SortingLayer, _canvas.SortingOrder) = (ZVUIManager.SortingLayerName(SortingLayer), SortingOrder);
    }
}
