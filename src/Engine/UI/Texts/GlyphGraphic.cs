using System.Numerics;
using Engine.Drawing;
using Engine.UI.Meshes;

namespace Engine.UI.Texts;

/// <summary>The base of graphics whose mesh is made of glyphs from the shared atlas.</summary>
public abstract class GlyphGraphic : Graphic
{
    int _paintedPlace = -1;
    float _builtScale;                  // PixelsPerUnit when the mesh was built

    public override Texture MainTexture => GlyphAtlas.Shared.Texture;

    /// <summary>Pixels for each canvas unit. Glyphs are rasterised at this scale, so that they are sharp on every screen.</summary>
    public float PixelsPerUnit => Canvas is { } canvas ? canvas.DrawnPixelsPerUnit * canvas.Root.TextScale : 1;

    /// <summary>Whether the atlas has changed since the glyphs were taken. The canvas then rebuilds the mesh before it draws.</summary>
    protected internal abstract bool IsStale { get; }

    protected override void UpdateGeometry()
    {
        _builtScale = PixelsPerUnit;
        base.UpdateGeometry();
    }

    internal override void OnMovedInTree()
    {
        base.OnMovedInTree();
        if (IsOn && _builtScale != PixelsPerUnit) Renew();
    }

    /// <summary>A text at rest is snapped to the pixel grid, which keeps glyphs sharp. A moving one isn't, or it would jitter.</summary>
    private protected override Matrix4x4 PlaceToPaint(in PixelGrid grid)
    {
        var world = Transform.World;
        var isAtRest = _paintedPlace == Transform.WorldVersion || _paintedPlace < 0;
        _paintedPlace = Transform.WorldVersion;
        if (isAtRest) return grid.Snap(world);
        SetBatchDirty();                    // to be snapped in the next frame, if it has stopped by then
        return world;
    }
}
