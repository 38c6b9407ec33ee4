using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Drawing;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>The results of the layout.</summary>
partial class UIRichText
{
    public enum CharType { Normal, UnderWire, DeleteWire }

    /// <summary>One quad: a glyph, an underline or a strike-through. The origin moves the glyph's corners to their place.</summary>
    public record struct CharData(CharType cType, Glyph glyph, Vector2 origin, Color32 top, Color32 bottom);

    /// <summary>An underline or strike-through that is still open.</summary>
    public readonly record struct WireData(CharType wireType, float beginX, Color32 uColor);

    /// <summary>One emoji. Its position is the left edge in its line during the layout, and its centre afterwards.</summary>
    public sealed class AssetData(int id)
    {
        public float x, y, width, height;

        public int emojiId => id;
    }

    /// <summary>The part of a link that lies in one line.</summary>
    public sealed class LinkData(string argument, float beginX)
    {
        public Rect rect = new(beginX, 0, 0, 0);

        public string arg => argument;
    }

    /// <summary>One line. Its parts lie relative to its left end and baseline until OnFinish moves them into the graphic's space.</summary>
    public sealed class LineData
    {
        static readonly Vector2[] s_outline = [new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)];

        public readonly List<CharData> charDatas = [];
        public readonly List<AssetData> assetDatas = [];
        public readonly List<LinkData> linkDatas = [];
        public float width, height;

        float charMinY, charMaxY;

        float charMaxHeight => charMaxY - charMinY;

        public void Reset(float leastHeight)
        {
            charDatas.Clear();
            assetDatas.Clear();
            linkDatas.Clear();
            width = 0;
            height = leastHeight;
            charMinY = 0;
            charMaxY = 0;
        }

        public void AddCharData(in Glyph glyph, float x, Color32 top, Color32 bottom)
        {
            charMinY = Math.Min(charMinY, glyph.Min.Y);
            charMaxY = Math.Max(charMaxY, glyph.Max.Y);
            height = Math.Max(height, charMaxHeight);
            charDatas.Add(new CharData(CharType.Normal, glyph, new Vector2(x, 0), top, bottom));
        }

        public void AddAssetData(AssetData emoji, float x)
        {
            emoji.x = x;
            height = Math.Max(height, emoji.height);
            assetDatas.Add(emoji);
        }

        public bool AddWireData(WireData wire, float endX, float thickness)
        {
            if (wire.beginX > endX) return false;
            charDatas.Add(new CharData(wire.wireType, Glyph.Solid(new Vector2(endX - wire.beginX, thickness)), new Vector2(wire.beginX, 0),
                wire.uColor, wire.uColor));
            return true;
        }

        public void AddLinkData(LinkData link, float endX)
        {
            link.rect.Width = endX - link.rect.X;
            linkDatas.Add(link);
        }

        /// <summary>
        /// Puts the line's upper left corner at this point. Its deepest glyph, its underlines and its emoji stand on its bottom edge.
        /// </summary>
        public void OnFinish(float x, float y)
        {
            var bottom = y - height;
            foreach (ref var quad in CollectionsMarshal.AsSpan(charDatas))
            {
                var rise = quad.cType switch
                {
                    CharType.Normal => -charMinY,
                    CharType.DeleteWire => charMaxHeight / 2,
                    _ => 0,
                };
                quad.origin += new Vector2(x, bottom + rise);
            }
            foreach (var emoji in assetDatas)
            {
                emoji.x = x + emoji.x + emoji.width / 2;
                emoji.y = bottom + emoji.height / 2;
            }
            foreach (var link in linkDatas) link.rect = new Rect(x + link.rect.X, bottom, link.rect.Width, charMaxHeight);
        }

        public void OnPopulateCharMesh(MeshBuilder mesh, float pixelsPerUnit, Color32? outline)
        {
            foreach (ref readonly var quad in CollectionsMarshal.AsSpan(charDatas))
            {
                var origin = Vector2.Round(quad.origin * pixelsPerUnit) / pixelsPerUnit;       // glyphs blur between pixels
                if (outline is { } color && quad.cType == CharType.Normal)
                    foreach (var shift in s_outline) AddQuad(mesh, quad.glyph, origin + shift, color, color);
                AddQuad(mesh, quad.glyph, origin, quad.top, quad.bottom);
            }
        }

        static void AddQuad(MeshBuilder mesh, in Glyph glyph, Vector2 origin, Color32 top, Color32 bottom)
        {
            var min = origin + glyph.Min;
            var max = origin + glyph.Max;
            var corners = mesh.AddQuads(1);
            corners[0] = new Vertex(new Vector3(min.X, max.Y, 0), top, glyph.UvTopLeft);
            corners[1] = new Vertex(new Vector3(max, 0), top, glyph.UvTopRight);
            corners[2] = new Vertex(new Vector3(max.X, min.Y, 0), bottom, glyph.UvBottomRight);
            corners[3] = new Vertex(new Vector3(min, 0), bottom, glyph.UvBottomLeft);
        }
    }
}
