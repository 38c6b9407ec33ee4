using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// A component that cameras draw.
public abstract class Renderer : Behaviour
{
    Material?[] _materials = [null];
    string _sortingLayer = "0";

    /// Of those with the same layer, the one of higher order lies on top; layers have decimal names and go before the order.
    [Setting]
    public string SortingLayer
    {
        get => _sortingLayer;
        set => (_sortingLayer, LayerNumber) = (value, Drawing.SortingLayer.Number(value));
    }

    [Setting]
    public int SortingOrder { get; set; }

    internal short LayerNumber { get; private set; }

    /// A material for each part, as given: what changes in it changes for all who share it.
    /// Copies that this renderer made for itself are passed on as copies of their own.
    [Setting]
    public Material?[] SharedMaterials
    {
        get => [.. _materials];
        set
        {
            var old = _materials;
            _materials = value.Length > 0 ? [.. value] : [null];
            foreach (var material in old)
                if (IsOwn(material) && Array.IndexOf(_materials, material) < 0) material.DestroyNow();
            for (var i = 0; i < _materials.Length; i++)
                if (_materials[i] is { Owner: not null } material && !IsOwn(material)) _materials[i] = CopyForSelf(material);
        }
    }

    public Material? SharedMaterial
    {
        get => _materials[0];
        set => SharedMaterials = [value, .. _materials.AsSpan(1)];
    }

    /// This renderer's own material: asking for it makes a copy of a shared one, which goes with the renderer.
    public Material? Material
    {
        get => MaterialAt(0);
        set => SharedMaterial = value;
    }

    public int MaterialCount => _materials.Length;

    public Material? MaterialAt(int slot)
    {
        if ((uint)slot >= (uint)_materials.Length) return null;
        var material = _materials[slot];
        return material == null || IsOwn(material) ? material : _materials[slot] = CopyForSelf(material);
    }

    /// What a slot is drawn with.
    internal Material MaterialFor(int slot) => _materials[Math.Min(slot, _materials.Length - 1)] is { IsDestroyed: false } material ? material : StandardMaterial;

    private protected virtual Material StandardMaterial => Drawing.Material.Sprite;

    internal int QueueOf(int part) => MaterialFor(part).Queue;

    /// Its place in the draw list, which moves.
    internal int ListIndex { get; set; }

    /// The box around it in the world.
    public abstract Bounds Bounds { get; }

    /// Where it lies among see-through things.
    internal virtual Vector3 SortingPoint => Bounds.Center;

    internal virtual int PartCount => 1;

    /// Whether a camera draws it at all.
    internal virtual bool IsSeenBy(Camera camera) => (camera.CullingMask & 1 << SceneObject.Layer) != 0 && camera.MaySee(Bounds);

    /// Hands its triangles over; for one part at a time, since each may lie elsewhere in the order.
    internal abstract void Paint(Painter painter, int part);

    protected override void OnEnable() => DrawList.Add(this);

    protected override void OnDisable() => DrawList.Remove(this);

    protected override void OnDestroy()
    {
        foreach (var material in _materials)
            if (IsOwn(material)) material.DestroyNow();
    }

    bool IsOwn([NotNullWhen(true)] Material? material) => material is not null && ReferenceEquals(material.Owner, this);

    Material CopyForSelf(Material material)
    {
        var copy = material.Copy();
        copy.Owner = this;
        if (!copy.Name.EndsWith(" (Instance)", StringComparison.Ordinal)) copy.Name += " (Instance)";
        return copy;
    }
}
