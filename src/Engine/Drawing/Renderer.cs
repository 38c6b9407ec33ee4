using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Drawing.Lighting;
using Engine.Drawing.Painting;
using Engine.Drawing.Shaders;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Draws a thing in the world.</summary>
public abstract class Renderer : Drawable
{
    static readonly ValueId s_lightmap = "_Lightmap", s_lightmapPlacement = ValueId.PlacementOf(s_lightmap);

    Material?[] _materials = [null];
    ValueSet? _properties;
    ValueSet?[] _slotProperties = [];
    long _seenFrame = long.MinValue;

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
        set
        {
            if (_materials[0]?.Owner is null && value?.Owner is null) _materials[0] = value;
            else SharedMaterials = [value, .. _materials.AsSpan(1)];
        }
    }

    /// <summary>
    /// Gives the renderer a copy of its material that nobody owns, so that other renderers can share it. The caller destroys it.
    /// </summary>
    public Material ShareMaterial() => SharedMaterial = MaterialFor(0).Copy();

    /// <summary>
    /// This renderer's private material. Reading it replaces a shared material by a copy, which is destroyed with the renderer.
    /// </summary>
    [AllowNull]
    public Material Material
    {
        get => MaterialAt(0)!;
        set => SharedMaterial = value;
    }

    /// <summary>The materials as they were assigned, with null for an empty slot.</summary>
    internal Material?[] MaterialSlots => _materials;

    public int MaterialCount => _materials.Length;

    /// <summary>False while the first slot is empty, and drawn with the standard material.</summary>
    public bool HasMaterial => !ReferenceEquals(MaterialFor(0), StandardMaterial);

    /// <summary>
    /// The property block: shader values for this renderer alone, which go before those of its materials. Write to it in place.
    /// </summary>
    public ValueSet Properties => _properties ??= new ValueSet();

    /// <summary>
    /// Whether a property block exists. Reading Properties creates one, and a sprite or particles with a block need a draw of their own.
    /// </summary>
    public bool HasProperties => _properties != null;

    /// <summary>The property block of one material slot. What it lacks comes from Properties.</summary>
    public ValueSet PropertiesAt(int slot)
    {
        if (slot >= _slotProperties.Length) Array.Resize(ref _slotProperties, slot + 1);
        return _slotProperties[slot] ??= new ValueSet { Below = Properties };
    }

    /// <summary>Whether a camera drew it in the last frame.</summary>
    public bool WasSeen => _seenFrame >= Clock.Frame - 1;

    /// <summary>An index into Surroundings.Lightmaps; -1 for none.</summary>
    [Setting]
    public int LightmapIndex
    {
        get;
        set
        {
            field = value;
            _properties?.Remove(s_lightmap);
        }
    } = -1;

    /// <summary>Scale (x, y) and offset (z, w) of the mesh's second texture coordinates in the light map.</summary>
    [Setting] public Vector4 LightmapPlacement { get; set; } = new(1, 1, 0, 0);

    /// <summary>Like Material, for one slot; null if there is no such slot.</summary>
    public Material? MaterialAt(int slot)
    {
        if ((uint)slot >= (uint)_materials.Length) return null;
        var material = MaterialFor(slot);
        if (IsOwn(material)) return material;
        var copy = CopyForSelf(material);
        _materials[slot] = copy;
        return copy;
    }

    /// <summary>Like SharedMaterial, for one slot; null if there is no such slot.</summary>
    public Material? SharedMaterialAt(int slot) => (uint)slot < (uint)_materials.Length ? MaterialFor(slot) : null;

    /// <summary>The material that a slot is drawn with. Makes no copy.</summary>
    internal Material MaterialFor(int slot) =>
        _materials[Math.Min(slot, _materials.Length - 1)].OrNull() ?? StandardMaterial;

    private protected virtual Material StandardMaterial => Drawing.Material.Sprite;

    internal override (int Queue, int Material) SortingKeyOf(int part)
    {
        var material = MaterialFor(part);
        return (material.Queue, material.InstanceId);
    }

    /// <summary>The bounding box in world space.</summary>
    public abstract Bounds Bounds { get; }

    internal override Vector3 SortingPoint => Bounds.Center;

    private protected virtual Bounds CullingBounds => Bounds;

    internal override bool IsSeenBy(Camera camera)
    {
        if ((camera.CullingMask & 1 << SceneObject.Layer) == 0 || !camera.MaySee(CullingBounds)) return false;
        _seenFrame = Clock.Frame;
        return true;
    }

    private protected ValueSet? ValuesOf(int slot) => (slot < _slotProperties.Length ? _slotProperties[slot] : null) ?? _properties;

    private protected Look LookOf(int slot, Texture? texture = null)
    {
        if (LightmapIndex >= 0)
        {
            Properties.SetTexture(s_lightmap, LightmapIndex < Surroundings.Lightmaps.Count ? Surroundings.Lightmaps[LightmapIndex] : null);
            Properties.SetVector(s_lightmapPlacement, LightmapPlacement);
        }
        return new Look(MaterialFor(slot), texture, ValuesOf(slot));
    }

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
