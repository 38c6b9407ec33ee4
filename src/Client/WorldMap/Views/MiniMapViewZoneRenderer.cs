using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Views;

/// <summary>Outlines the camera's view on a mini-map in the scene. Corners are local, and changes show only after Draw.</summary>
sealed class MiniMapViewZoneRenderer : Component
{
    readonly MeshLists _lists = new();

    public Vector3 TopLeft { get; set; }
    public Vector3 BotLeft { get; set; }
    public Vector3 TopRight { get; set; }
    public Vector3 BotRight { get; set; }
    public float LineWidth { get; set; }

    public void Draw()
    {
        Span<Vector3> corners = stackalloc Vector3[ViewZoneBands.CornerCount];
        ViewZoneBands.Make(corners, TopLeft, BotLeft, TopRight, BotRight, LineWidth);
        _lists.Clear();
        for (var i = 0; i < corners.Length; i += 4) _lists.AddQuad(corners.Slice(i, 4), [new(0, 1), new(1, 1), new(1, 0), new(0, 0)]);

        if (Get<MeshFilter>() is { } filter) _lists.CopyTo(filter.OwnMesh);
        Get<Renderer>()?.SortingLayer = "6";
    }
}
