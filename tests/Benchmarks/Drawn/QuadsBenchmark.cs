/*
 * Compares a frame of moving textured quads in this engine with the same quads in Raylib.
 * BuildOurs and BuildTheirs do the costly setup and return an action that moves and draws the
 * quads for one frame; Compare hands both builders to the stage. The actions keep their own frame
 * counters, but both take positions from Place, so equal frame numbers give equal layouts.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Benchmarks.Drawn;

/// <summary>
/// Moving textured quads: scene objects and a camera in this engine, immediate calls in Raylib. With several materials, neighbours
/// always differ, so that each quad needs its own draw call.
/// </summary>
static class QuadsBenchmark
{
    public static void RunOneMaterial() => Compare(10000, 1);

    public static void RunManyMaterials() => Compare(2000, 20);

    static void Compare(int count, int materials) =>
        Stage.Compare($"{count} moving quads of {materials} materials, against Raylib", () => BuildOurs(count, materials),
            () => BuildTheirs(count, materials));

    static Action BuildOurs(int count, int materials)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        // Half the stage's height, with the camera at the stage's centre and one pixel per unit on
        // the sprites, makes a world unit one pixel. Place's results can then serve both renderers
        // unchanged.
        camera.Size = Stage.Height / 2f;
        camera.Transform.LocalPosition = new Vector3(Stage.Width / 2f, Stage.Height / 2f, -10);
        var sprites = new Sprite[materials];
        var looks = new Material[materials];
        for (var i = 0; i < materials; i++)
        {
            var texture = new Texture(16, 16);
            // The red value tells the materials apart. It fits a byte up to index 25, which gives
            // 250; index 26 would wrap round to 4.
            texture.Pixels.Fill(new Color32((byte)(i * 10), 200, 100));
            sprites[i] = new Sprite(texture, new Rect(0, 0, 16, 16), Vector2.Zero, pixelsPerUnit: 1);
            looks[i] = new Material(Material.Sprite.Shader);
        }
        var items = new Transform[count];
        for (var i = 0; i < count; i++)
        {
            var item = new SceneObject("quad").Add<SpriteRenderer>();
            item.Sprite = sprites[i % materials];
            item.SharedMaterial = looks[i % materials];
            items[i] = item.Transform;
        }
        var frame = 0;
        return () =>
        {
            frame++;
            for (var i = 0; i < count; i++) items[i].LocalPosition = new Vector3(Place(i, frame), 0);
            Host.RunFrame();
        };
    }

    static Action BuildTheirs(int count, int materials)
    {
        var textures = Enumerable.Range(0, materials).Select(i => Stage.RaylibTexture(i * 10)).ToArray();
        var frame = 0;
        return () =>
        {
            frame++;
            for (var i = 0; i < count; i++) Raylib_cs.Raylib.DrawTextureV(textures[i % materials], Place(i, frame), Raylib_cs.Color.White);
        };
    }

    /// <summary>
    /// Depends on nothing but its arguments, and the remainder brings a quad back at the opposite
    /// edge. Quad 3 in frame 10 has 111 + 10 = 121 across and 183 + 20 = 203 along the other axis,
    /// before any wrapping.
    /// </summary>
    static Vector2 Place(int quad, int frame) => new((quad * 37 + frame) % Stage.Width, (quad * 61 + frame * 2) % Stage.Height);
}
