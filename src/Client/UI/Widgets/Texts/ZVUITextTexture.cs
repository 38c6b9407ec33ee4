using System.Numerics;
using Client.UI.Widgets.Texts.Emoji;
using Engine;
using Engine.Drawing;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Draws the emoji of the ZVUIImgText above it. They need a graphic of their own, because they have another texture than the glyphs.
/// </summary>
sealed class ZVUITextTexture : Image
{
    /// <summary>The pictures, with their areas in this object's space. The text fills it, and then marks the mesh as dirty.</summary>
    internal readonly List<(ImageFrame Frame, Rect Area, float Alpha)> imageList = [];

    /// <summary>The text's own draw depth, so that its emoji cover what its letters cover.</summary>
    internal int Depth { set => DrawDepth = value; }

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        foreach (var (frame, area, alpha) in imageList)
        {
            Color32 color = Color.WithAlpha(Color.A * alpha);
            var corners = mesh.AddQuads(1);
            corners[0] = new Vertex(new Vector3(area.XMin, area.YMax, 0), color, frame.uv[0]);
            corners[1] = new Vertex(new Vector3(area.Max, 0), color, frame.uv[1]);
            corners[2] = new Vertex(new Vector3(area.XMax, area.YMin, 0), color, frame.uv[2]);
            corners[3] = new Vertex(new Vector3(area.Min, 0), color, frame.uv[3]);
        }
    }
}
