/*
 * Builds a sphere mesh in code and gives it to new scene objects. Balls share one mesh, made by
 * the first Create and again once it was destroyed, so a change to it shows on all that hold it.
 */
using System.Numerics;
using Engine.Objects;
using Engine.Rays;

namespace Engine.Drawing;

/// <summary>Makes plain balls, one unit across, that take ray casts.</summary>
public static class Ball
{
    const int Sides = 24, Rings = 16;

    static Mesh? s_mesh;

    public static SceneObject Create()
    {
        var ball = new SceneObject("Sphere");
        if (!s_mesh.IsAlive()) s_mesh = MakeMesh();
        ball.Add<MeshFilter>().Mesh = s_mesh;
        ball.Add<MeshRenderer>();
        var collider = ball.Add<CapsuleCollider>();
        // At twice the radius, the capsule has no straight middle and is a sphere.
        collider.Radius = 0.5f;
        collider.Height = 1;
        return ball;
    }

    static Mesh MakeMesh()
    {
        var normals = new List<Vector3>();
        var uv = new List<Vector2>();
        var triangles = new List<int>();
        for (var ring = 0; ring <= Rings; ring++)
        {
            // The last side repeats the first one's place, but with a U of 1 instead of 0, so the
            // texture closes at the seam.
            for (var side = 0; side <= Sides; side++)
            {
                var (radius, height) = float.SinCosPi((float)ring / Rings);
                var (z, x) = float.SinCosPi(2f * side / Sides);
                // Rings rise from the lower pole, 25 vertices each: vertex 0 joins 25, 26 and 1.
                int at = normals.Count, above = at + Sides + 1;
                normals.Add(new Vector3(x * radius, -height, z * radius));
                uv.Add(new Vector2((float)side / Sides, (float)ring / Rings));
                if (ring < Rings && side < Sides) triangles.AddRange(at, above, above + 1, above + 1, at + 1, at);
            }
        }
        var mesh = new Mesh
        {
            Name = "Sphere",
            Positions = [.. normals.Select(normal => normal / 2)],
            Normals = [.. normals],
            Uv = [.. uv],
            Triangles = [.. triangles],
        };
        mesh.Upload();
        return mesh;
    }
}
