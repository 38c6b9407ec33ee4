using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Cells;

/// <summary>The materials that footprints of the two common speeds share.</summary>
sealed class MarchMoveFootMaterials : Component
{
    const int Slow = -1, Fast = -3;

    public static MarchMoveFootMaterials? Instance { get; set; }

    /// <summary>Three pairs of slow and fast: the whole line, the fading end, and the fading start.</summary>
    [Setting] public Material?[]? Materials { get; set; }

    /// <summary>Null if no material is preset for this combination.</summary>
    public Material? GetMoveFootMaterial(bool single, int speed, int fade_dir)
    {
        if (speed is not (Slow or Fast) || (!single && fade_dir is not (0 or 1))) return null;
        var slot = (single ? 0 : 2 + 2 * fade_dir) + (speed == Fast ? 1 : 0);
        return slot < Materials?.Length ? Materials[slot] : null;
    }

    protected override void Awake() => Instance = this;

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }
}
