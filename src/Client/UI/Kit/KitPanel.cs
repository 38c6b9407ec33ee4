using System.Numerics;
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

    /// <summary>Orders the panels of one window: it is added to the sorting order.</summary>
    [Setting] public int Depth { get; set => Change(ref field, value); }

    /// <summary>Shifts the panel's rectangle, to which a mask on it clips, while the widgets stay where they are.</summary>
    public Vector2 ClipOffset
    {
        get;
        set
        {
            var shift = new Vector3(value - field, 0);
            field = value;
            Transform.Position = Transform.ToWorld(shift);
            for (var i = 0; i < Transform.ChildCount; i++) Transform.Child(i).LocalPosition -= shift;
        }
    }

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
        if (_canvas == null) return;
        _canvas.SortingLayer = ZVUIManager.SortingLayerName(SortingLayer);
        _canvas.SortingOrder = SortingOrder + Depth;
    }
}
