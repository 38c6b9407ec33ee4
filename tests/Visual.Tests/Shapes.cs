/*
 * Builds the cameras, squares and cubes that tests put into a scene. Each method makes a new scene
 * object and returns its component, so a test can go on changing it. The defaults fit together: a
 * camera sees just the one layer it is given, and squares lie on layer 0 unless told otherwise.
 */
using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Visual.Tests;

/// <summary>Simple cameras and meshes for the visual tests.</summary>
static class Shapes
{
    /// <summary>
    /// Bits 0, 1 and 2 of the index give x, y and z, and the shift centres the cube: corner 6 is
    /// (0, 1, 1) and becomes (-0.5, 0.5, 0.5). The faces in Cube rely on this numbering.
    /// </summary>
    static readonly Vector3[] s_cube = [.. Enumerable.Range(0, 8).Select(i => new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f))];

    /// <summary>An orthographic camera at z = -10 that looks along z and shows 2.4 units of height.</summary>
    public static Camera Camera(float depth = 0, int layer = 0)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        camera.Size = 1.2f;
        camera.Depth = depth;
        camera.CullingMask = 1 << layer;
        camera.Background = new Color(0.1f, 0.1f, 0.2f);
        camera.Transform.LocalPosition = new Vector3(0, 0, -10);
        return camera;
    }

    /// <summary>
    /// The sprite is one white pixel at one pixel per unit, so the scale alone gives the size in
    /// units and the colour shows unmixed.
    /// </summary>
    public static SpriteRenderer Square(Vector3 place, Color color, float size = 0.5f, int layer = 0)
    {
        var item = new SceneObject("square") { Layer = layer }.Add<SpriteRenderer>();
        item.Sprite = new Sprite(Texture.White, new Rect(0, 0, 1, 1), new Vector2(0.5f), 1);
        item.Color = color;
        item.Transform.LocalPosition = place;
        item.Transform.LocalScale = new Vector3(size);
        return item;
    }

    /// <summary>A cube, rotated so that three sides are visible.</summary>
    public static MeshRenderer Cube(Vector3 place, Color color, float size = 0.5f)
    {
        // Each row goes round the edge of one face, as the triangles 0 1 2 and 2 3 0 need.
        // Opposite corners add up to the normal: corners 0 and 3 give (0, 0, -1). Corners are
        // repeated for each face, 24 in all, so that each face keeps its own normal.
        int[][] sides = [[0, 2, 3, 1], [5, 7, 6, 4], [4, 6, 2, 0], [1, 3, 7, 5], [2, 6, 7, 3], [4, 0, 1, 5]];
        var mesh = new Mesh
        {
            Positions = [.. sides.SelectMany(s => s.Select(i => s_cube[i]))],
            Normals = [.. sides.SelectMany(s => Enumerable.Repeat(Vector3.Normalize(s_cube[s[0]] + s_cube[s[2]]), 4))],
            Triangles = [.. Enumerable.Range(0, 6).SelectMany(s => new[] { 0, 1, 2, 2, 3, 0 }.Select(i => s * 4 + i))],
        };
        mesh.Upload();
        var item = new SceneObject("cube");
        item.Transform.LocalPosition = place;
        item.Transform.LocalEuler = new Vector3(-25, 35, 0);
        item.Transform.LocalScale = new Vector3(size);
        item.Add<MeshFilter>().Mesh = mesh;
        var renderer = item.Add<MeshRenderer>();
        renderer.Material.Values.SetColor("_Color", color);
        return renderer;
    }
}
