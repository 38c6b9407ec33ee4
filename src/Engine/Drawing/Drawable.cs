using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>What cameras draw, each thing at its place in one order: renderers and canvases.</summary>
public abstract class Drawable : Behaviour
{
    string _sortingLayer = "0";

    /// <summary>Of those with the same layer, the one of higher order lies on top; layers have decimal names and go before the order.</summary>
    [Setting]
    public string SortingLayer
    {
        get => _sortingLayer;
        set => (_sortingLayer, LayerNumber) = (value, Drawing.SortingLayer.Number(value));
    }

    [Setting]
    public int SortingOrder { get; set; }

    internal short LayerNumber { get; private set; }

    /// <summary>Its place in the draw list, which moves.</summary>
    internal int ListIndex { get; set; }

    /// <summary>Decides among those of one layer and order.</summary>
    internal abstract (int Queue, int Material) SortingKeyOf(int part);

    /// <summary>Where it lies among see-through things.</summary>
    internal abstract Vector3 SortingPoint { get; }

    internal virtual int PartCount => 1;

    /// <summary>Whether a camera draws it at all.</summary>
    internal abstract bool IsSeenBy(Camera camera);

    /// <summary>Hands its triangles over; for one part at a time, since each may lie elsewhere in the order.</summary>
    internal abstract void Paint(Painter painter, int part);

    protected override void OnEnable() => DrawList.Add(this);

    protected override void OnDisable() => DrawList.Remove(this);
}
