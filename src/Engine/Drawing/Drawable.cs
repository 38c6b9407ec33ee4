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

    // Bookkeeping of DrawableList.
    internal bool IsListed { get; set; }
    internal bool IsBeingAdded { get; set; }

    /// <summary>Decides among those of one layer and order.</summary>
    internal abstract (int Queue, int Material) SortingKeyOf(int part);

    /// <summary>Where it lies among see-through things.</summary>
    internal abstract Vector3 SortingPoint { get; }

    internal virtual int PartCount => 1;

    /// <summary>Whether a camera draws it at all.</summary>
    internal abstract bool IsSeenBy(Camera camera);

    /// <summary>Hands its triangles over; for one part at a time, since each may lie elsewhere in the order.</summary>
    internal abstract void Paint(Painter painter, int part);

    protected override void OnEnable() => DrawList.All.Add(this);

    protected override void OnDisable() => DrawList.All.Remove(this);

    internal override void OnMovedInTree()
    {
        if (!IsOn) return;
        DrawList.All.Remove(this);
        DrawList.All.Add(this);
    }
}
