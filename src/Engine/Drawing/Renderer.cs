using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Draws a thing in the world.</summary>
public abstract class Renderer : Drawable
{
    Material?[] _materials = [null];

    /// <summary>
    /// The material of each part, shared with all who use it; null means the default. Assigning another renderer's private copy makes a
    /// new private copy.
    /// </summary>
    [Setting]
    public Material?[] SharedMaterials
    {
        get
        {
            var materials = new Material?[_materials.Length];
            for (var i = 0; i < materials.Length; i++) materials[i] = MaterialFor(i);
            return materials;
        }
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
        get => MaterialFor(0);
        set => SharedMaterials = [value, .. _materials.AsSpan(1)];
    }

    /// <summary>This renderer's private material. Reading it replaces a shared material by a copy, which is destroyed with the renderer.</summary>
    [AllowNull]
    public Material Material
    {
        get => MaterialAt(0)!;
        set => SharedMaterial = value;
    }

    public int MaterialCount => _materials.Length;

    /// <summary>Like Material, for one slot; null if there is no such slot.</summary>
    public Material? MaterialAt(int slot)
    {
        if ((uint)slot >= (uint)_materials.Length) return null;
        var material = MaterialFor(slot);
        return IsOwn(material) ? material : _materials[slot] = CopyForSelf(material);
    }

    /// <summary>The material that a slot is drawn with. Makes no copy.</summary>
    internal Material MaterialFor(int slot) => _materials[Math.Min(slot, _materials.Length - 1)] is { IsDestroyed: false } material ? material : StandardMaterial;

    private protected virtual Material StandardMaterial => Drawing.Material.Sprite;

    internal override (int Queue, int Material) SortingKeyOf(int part)
    {
        var material = MaterialFor(part);
        return (material.Queue, material.InstanceId);
    }

    /// <summary>The bounding box in world space.</summary>
    public abstract Bounds Bounds { get; }

    internal override Vector3 SortingPoint => Bounds.Center;

    internal override bool IsSeenBy(Camera camera) => (camera.CullingMask & 1 << SceneObject.Layer) != 0 && camera.MaySee(Bounds);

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
