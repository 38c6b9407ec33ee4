using System.Numerics;
using Engine.Drawing.Painting;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a sprite in the world, in the xy plane of its object.</summary>
public sealed class SpriteRenderer : Renderer, ISpriteUser
{
    /// <summary>The limit for each axis.</summary>
    const int MostTiles = 500;

    Color32 _color = Color.White;           // Color, converted once for the vertices

    [Setting] public Sprite? Sprite { get; set; }

    [Setting]
    public Color Color
    {
        get;
        set
        {
            field = value;
            _color = value;
        }
    } = Color.White;

    [Setting] public bool FlipX { get; set; }
    [Setting] public bool FlipY { get; set; }

    /// <summary>Repeats the sprite over Size, with the last row and column cut, in place of showing it once.</summary>
    [Setting] public bool Tiled { get; set; }

    /// <summary>The tiled area in world units; used only with Tiled.</summary>
    [Setting] public Vector2 Size { get; set; } = Vector2.One;

    public override Bounds Bounds
    {
        get
        {
            var (min, max) = Corners();
            return Bounds.FromEdges(new Vector3(min, 0), new Vector3(max, 0)).Transformed(Transform.World);
        }
    }

    internal override Vector3 SortingPoint => Transform.Position;

    internal override bool IsSeenBy(Camera camera) => Sprite.IsAlive() && base.IsSeenBy(camera);

    internal override void Paint(Painter painter, int part)
    {
        var look = LookOf(part, Sprite!.Texture);
        var world = Transform.World;
        var (min, max) = Corners();
        var tile = Sprite.Size;
        if (tile.X <= 0 || tile.Y <= 0) return;
        if (!Tiled)
        {
            PaintQuad(painter.Quad(look), min, max, Vector2.One, world);
            return;
        }
        // Rounding errors must not add a sliver of a tile, and a wrong size must not exhaust the memory.
        var count = Vector2.Min((max - min) / tile - new Vector2(1e-4f), new Vector2(MostTiles));
        for (var row = 0; row < count.Y; row++)
            for (var column = 0; column < count.X; column++)
            {
                var start = min + new Vector2(column, row) * tile;
                var end = Vector2.Min(start + tile, max);
                PaintQuad(painter.Quad(look), start, end, (end - start) / tile, world);
            }
    }

    void PaintQuad(Span<Vertex> corners, Vector2 min, Vector2 max, Vector2 shown, in Matrix4x4 world)
    {
        var uv = Sprite!.Uv;
        Vector2 from = uv.Min, to = uv.Min + uv.Size * shown;
        if (FlipX)
        {
            from.X = uv.XMax - (from.X - uv.X);
            to.X = uv.XMax - (to.X - uv.X);
        }
        if (FlipY)
        {
            from.Y = uv.YMax - (from.Y - uv.Y);
            to.Y = uv.YMax - (to.Y - uv.Y);
        }
        // One transformed corner and two edge vectors give all four corners.
        var right = new Vector3(world.M11, world.M12, world.M13) * (max.X - min.X);
        var up = new Vector3(world.M21, world.M22, world.M23) * (max.Y - min.Y);
        var corner = Vector3.Transform(new Vector3(min, 0), world);
        corners[0] = new Vertex(corner, _color, from);
        corners[1] = new Vertex(corner + up, _color, new Vector2(from.X, to.Y));
        corners[2] = new Vertex(corner + up + right, _color, to);
        corners[3] = new Vertex(corner + right, _color, new Vector2(to.X, from.Y));
    }

    (Vector2 Min, Vector2 Max) Corners()
    {
        if (!Sprite.IsAlive()) return default;
        var size = Tiled ? Size : Sprite.Size;
        var pivot = Sprite.Pivot;
        if (FlipX) pivot.X = 1 - pivot.X;
        if (FlipY) pivot.Y = 1 - pivot.Y;
        return (-pivot * size, (Vector2.One - pivot) * size);
    }
}
