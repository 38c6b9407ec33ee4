using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;

namespace Engine.UI.Meshes;

/// <summary>Shows a sprite, or a rectangle of plain colour if it has none.</summary>
public class Image : Graphic, ILayoutElement, ISpriteUser
{
    /// <summary>Sprites with this many pixels per unit show a pixel as one canvas unit.</summary>
    const float PixelsPerUnit = 100;

    static readonly Strips s_columns = new(), s_rows = new();

    [Setting] public Sprite? Sprite { get; set => Change(ref field, value); }
    [Setting] public ImageKind Kind { get; set => Change(ref field, value); }

    /// <summary>Whether the middle of a sliced or tiled image is drawn.</summary>
    [Setting] public bool FillCenter { get; set => Change(ref field, value); } = true;
    [Setting] public FillMethod FillMethod { get; set => Change(ref field, value); } = FillMethod.Radial360;

    /// <summary>The visible fraction of a filled image, from 0 to 1.</summary>
    [Setting] public float FillAmount { get; set => Change(ref field, Math.Clamp(value, 0, 1)); } = 1;
    [Setting] public bool FillClockwise { get; set => Change(ref field, value); } = true;

    /// <summary>
    /// Where filling starts. Horizontal: left, right. Vertical: bottom, top. Radial90: the corners, clockwise from the lower
    /// left one. Radial180: bottom, left, top, right. Radial360: bottom, right, top, left.
    /// </summary>
    [Setting] public int FillOrigin { get; set => Change(ref field, value); }

    /// <summary>Pointers hit only where the sprite's alpha is at least this; 0 is the whole rectangle.</summary>
    [Setting] public float AlphaHitThreshold { get; set; }

    public override Texture? MainTexture => Sprite.OrNull()?.Texture;

    /// <summary>The sprite's native width in canvas units.</summary>
    public virtual float PreferredWidth => Sprite.IsAlive() ? Sprite.Rect.Width / Sprite.PixelsPerUnit * PixelsPerUnit : 0;
    public virtual float PreferredHeight => Sprite.IsAlive() ? Sprite.Rect.Height / Sprite.PixelsPerUnit * PixelsPerUnit : 0;

    Rect Uv => Sprite.IsAlive() ? Sprite.Uv : new Rect(0, 0, 1, 1);

    void ISpriteUser.OnSpriteChanged() => SetAllDirty();

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        var rect = RectTransform.Rect;
        var uv = Uv;
        switch (Kind)
        {
            case ImageKind.Sliced or ImageKind.Tiled when Sprite.IsAlive():
                AddStrips(mesh, rect);
                break;
            case ImageKind.Filled:
                ImageFill.Add(mesh, rect, uv, Color, FillMethod, FillOrigin, FillAmount, FillClockwise);
                break;
            default:
                mesh.AddQuad(rect.Min, rect.Max, Color, uv.Min, uv.Max);
                break;
        }
    }

    void AddStrips(MeshBuilder mesh, Rect rect)
    {
        Cut(rect);
        Color32 color = Color;
        foreach (var row in s_rows.Items)
            foreach (var column in s_columns.Items)
                if (FillCenter || row.IsBorder || column.IsBorder)
                    mesh.AddQuad(new Vector2(column.From, row.From), new Vector2(column.To, row.To), color,
                        new Vector2(column.UvFrom, row.UvFrom), new Vector2(column.UvTo, row.UvTo));
    }

    void Cut(Rect rect)
    {
        var sprite = Sprite!;
        var uv = sprite.Uv;
        var scale = PixelsPerUnit / sprite.PixelsPerUnit;
        var border = Kind is ImageKind.Sliced or ImageKind.Tiled ? sprite.Border : default;
        var uvBorder = border / new Vector4(sprite.Texture.Width, sprite.Texture.Height, sprite.Texture.Width, sprite.Texture.Height);
        var tile = Kind == ImageKind.Tiled ? (sprite.Rect.Size - new Vector2(border.X + border.Z, border.Y + border.W)) * scale : default;
        border *= scale;
        s_columns.Cut(rect.XMin, rect.XMax, uv.XMin, uv.XMax, (border.X, border.Z), (uvBorder.X, uvBorder.Z), tile.X);
        s_rows.Cut(rect.YMin, rect.YMax, uv.YMin, uv.YMax, (border.Y, border.W), (uvBorder.Y, uvBorder.W), tile.Y);
    }

    internal override bool IsHitAt(Vector2 point)
    {
        if (AlphaHitThreshold <= 0 || !Sprite.IsAlive()) return true;
        Cut(RectTransform.Rect);
        var texture = Sprite.Texture;
        var x = Math.Clamp((int)(s_columns.UvAt(point.X) * texture.Width), 0, texture.Width - 1);
        var y = Math.Clamp((int)(s_rows.UvAt(point.Y) * texture.Height), 0, texture.Height - 1);
        return texture.Pixels[y * texture.Width + x].A >= AlphaHitThreshold * 255;
    }
}
