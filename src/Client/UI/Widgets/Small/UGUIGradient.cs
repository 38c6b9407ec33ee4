using Engine;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Small;

/// <summary>Replaces a graphic's colours by a gradient from its lowest vertex to its highest.</summary>
sealed class UGUIGradient : MeshEffect
{
    [Setting] public Color topColor { get; set => Change(ref field, value); } = Color.White;
    [Setting] public Color bottomColor { get; set => Change(ref field, value); } = Color.Black;

    public override void ModifyMesh(MeshBuilder mesh)
    {
        var least = float.MaxValue;
        var greatest = float.MinValue;
        foreach (ref var vertex in mesh.Vertices)
        {
            least = Math.Min(least, vertex.Position.Y);
            greatest = Math.Max(greatest, vertex.Position.Y);
        }
        if (greatest <= least) return;
        foreach (ref var vertex in mesh.Vertices)
            vertex.Color = Color.Lerp(bottomColor, topColor, (vertex.Position.Y - least) / (greatest - least));
    }
}
