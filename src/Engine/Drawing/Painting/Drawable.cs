using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing.Painting;

/// <summary>The base of renderers and canvases, which cameras sort into one drawing order.</summary>
public abstract class Drawable : Behaviour
{
    string _sortingLayer = "0";

    /// <summary>The layer is a decimal number, and higher ones lie on top. Within a layer, SortingOrder decides.</summary>
    [Setting]
    public string SortingLayer
    {
        get => _sortingLayer;
        set
        {
            LayerNumber = Drawing.SortingLayer.Number(value);
            _sortingLayer = value;
        }
    }

    [Setting]
    public int SortingOrder { get; set; }

    internal short LayerNumber { get; private set; }

    // Bookkeeping of DrawableList.
    internal bool IsListed { get; set; }
    internal bool IsBeingAdded { get; set; }

    /// <summary>The render queue and material id, which break ties within one sorting layer and order.</summary>
    internal abstract (int Queue, int Material) SortingKeyOf(int part);

    /// <summary>The world position by which transparent drawables are sorted from back to front.</summary>
    internal abstract Vector3 SortingPoint { get; }

    internal virtual int PartCount => 1;

    /// <summary>False if the camera culls the drawable.</summary>
    internal abstract bool IsSeenBy(Camera camera);

    /// <summary>Submits the triangles of one part. Parts are painted separately because each may sort differently.</summary>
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
