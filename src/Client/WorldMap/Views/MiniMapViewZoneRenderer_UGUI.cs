/*
 * Replaces a graphic's mesh with four quads, whose corners ViewZoneBands works out from the zone's
 * corners and the line width. Draw builds nothing itself: it only marks the graphic's vertices as
 * dirty, and ModifyMesh writes the bands.
 */
using System.Numerics;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.WorldMap.Views;

/// <summary>Turns a graphic into the outline of the camera's view on a mini-map. Corners are local.</summary>
sealed class MiniMapViewZoneRenderer_UGUI : MeshEffect
{
    [Setting] public float LineWidth { get; set => Change(ref field, value); }
    [Setting] public Vector3 TopLeft { get; set => Change(ref field, value); }
    [Setting] public Vector3 BotLeft { get; set => Change(ref field, value); }
    [Setting] public Vector3 TopRight { get; set => Change(ref field, value); }
    [Setting] public Vector3 BotRight { get; set => Change(ref field, value); }

    public void Draw() => Graphic?.SetVerticesDirty();

    public override void ModifyMesh(MeshBuilder mesh)
    {
        // Read before the mesh is cleared, since each new corner copies this vertex and changes
        // only its position.
        var uiVertex = mesh.Count > 0 ? mesh[0] : UIVertex.Default with { Color = Graphic!.Color };
        Span<Vector3> corners = stackalloc Vector3[ViewZoneBands.CornerCount];
        ViewZoneBands.Make(corners, TopLeft, BotLeft, TopRight, BotRight, LineWidth);

        mesh.Clear();
        Span<UIVertex> band = stackalloc UIVertex[4];
        for (var i = 0; i < corners.Length; i++)
        {
            // Corner 6, for example, fills slot 2 of the second band.
            band[i % 4] = uiVertex with { Position = corners[i] };
            if (i % 4 == 3) mesh.AddQuad(band);
        }
    }
}
