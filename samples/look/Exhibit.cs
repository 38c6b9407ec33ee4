using System.Numerics;
using Engine.Animating;
using Engine.Drawing;
using Engine.Drawing.Skinning;
using Engine.Objects;

namespace Samples;

/// <summary>A figure on its turntable, or a building in its three levels.</summary>
/// <param name="MostTriangles">The limit for each of its models.</param>
/// <param name="Size">The size of its turntable, as a share of a hero's.</param>
/// <param name="Yaw">Degrees by which it is turned from facing the camera.</param>
sealed record Exhibit(string Name, string Title, float X, float Z, int MostTriangles, float Size = 1, float Yaw = 0, string Clip = "stand")
{
    /// <summary>The object that holds its models and its collider.</summary>
    public Transform Stand { get; set; } = null!;

    /// <summary>One for a figure; for a building, one for each level.</summary>
    public List<Transform> Models { get; } = [];

    /// <summary>Null for a building.</summary>
    public Animator? Animator { get; set; }

    public Renderer Renderer => Stand.SceneObject.GetBelow<SkinnedRenderer>() ?? (Renderer)Stand.SceneObject.GetBelow<MeshRenderer>()!;

    public Vector3 Place => new(X, 0, Z);

    public void ShowLevel(int level)
    {
        for (var i = 0; i < Models.Count; i++) Models[i].SceneObject.Active = i + 1 == level;
    }
}
