/*
 * Checks that loaded models come out the right way round, both in their skinned animation and in
 * their textures. The first test plays the clip "wave" on a copy of the figure and compares the
 * screen with a picture. The second writes a complete glTF model with its buffer and image into a
 * resource folder, loads it, draws it into a small render texture and compares the four quarters
 * with the colours it started from.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Drawing.Lighting;
using Engine.Drawing.Skinning;
using Engine.Models;
using Engine.Objects;
using Xunit;

namespace Visual.Tests;

public sealed class ModelTests : Drawn
{
    /// <summary>The figure looks at the camera, so its left arm is on the picture's right.</summary>
    /// <param name="otherBones">The bones of each of two tiny figures beside it; many make the bone texture grow in mid-frame.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(3000)]
    public void A_figure_raises_its_left_arm(int otherBones)
    {
        AddSharedResources();
        var model = Resources.Load<Model>("models/figure")!;
        var figure = model.Template.Copy();
        // No others are made for 0. Otherwise one stands on each side of the figure in depth, too
        // small to be seen, so the same picture holds for both cases.
        foreach (var z in otherBones > 0 ? (float[])[-1, 1] : [])
        {
            var other = model.Template.Copy();
            other.Transform.LocalPosition = new Vector3(0, 1, z);
            other.Transform.LocalScale = new Vector3(1e-4f);
            var skin = other.GetBelow<SkinnedRenderer>()!;
            // The added bones go to the end, so the indices stored in the vertices still point to
            // the same bones as before.
            skin.Bones = [.. skin.Bones, .. Enumerable.Repeat(other.Transform, otherBones)];
        }
        var animator = figure.Add<Animator>();
        animator.Controller = new AnimatorController
        {
            Layers =
                [new AnimatorLayer { States = [new AnimatorState { Name = "wave", Clip = model.Clips.Single(c => c.Name == "wave") }] }]
        };
        var camera = new SceneObject("camera").Add<Camera>();
        camera.FieldOfView = 30;
        camera.Transform.LocalPosition = new Vector3(-1, 1.5f, 4.5f);
        camera.Transform.LookAt(new Vector3(0, 0.95f, 0));
        Surroundings.LightDirection = new Vector3(0.4f, -1, -1.2f);
        // Two steps of 0.35 seconds bring the animation into the wave, where the arm is up.
        Frames(2, 0.35);
        Check("left-arm");
    }

    /// <summary>
    /// The picture's top row is red and green, its bottom row blue and white. The square faces the camera, and so shows it as it is.
    /// </summary>
    [Theory]
    [InlineData("""{ "uri": "the%20picture.png" }""")]
    [InlineData("""{ "bufferView": 3, "mimeType": "image/png" }""")]
    public void A_model_shows_its_picture_the_right_way_round(string image)
    {
        Color32[] colors = [new(0, 0, 255), new(255, 255, 255), new(255, 0, 0), new(0, 255, 0)];
        var picture = new Texture(16, 16);
        // Pixel rows run from the bottom up, and each quarter is 8 by 8. Pixel 200, for instance,
        // is row 12, column 8: 200 / 128 * 2 + 200 % 16 / 8 = 2 + 1 = 3, so green at the top
        // right.
        for (var i = 0; i < 256; i++) picture.Pixels[i] = colors[i / 128 * 2 + i % 16 / 8];
        var png = PictureFile.ToPng(picture);
        // In glTF, v is 0 at the top of the image, so the lower corners have v = 1.
        float[] vertices = [-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0, /* normals */ 0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1, /* uv */ 0, 1,
            1, 1, 1, 0, 0, 0];
        ushort[] indices = [0, 1, 2, 2, 3, 0];
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Data, "resources")).FullName;
        File.WriteAllBytes(Path.Combine(folder, "the picture.png"), png);
        // The order fixes the offsets in the JSON below: positions at 0, normals at 48, uv at 96,
        // indices at 128 and the picture at 140. Any change here must be made there too.
        File.WriteAllBytes(Path.Combine(folder, "data.bin"),
            [.. MemoryMarshal.AsBytes(vertices.AsSpan()), .. MemoryMarshal.AsBytes(indices.AsSpan()), .. png]);
        // The node's rotation is a half turn about the y axis. Buffer view 3 holds the same PNG as
        // the separate file, so both cases must give the same result; the %20 in the other case
        // must be decoded to the space in the file name.
        File.WriteAllText(Path.Combine(folder, "square.gltf"), $$"""
            { "asset": { "version": "2.0" }, "scene": 0, "scenes": [{ "nodes": [0] }], "nodes": [{ "mesh": 0, "rotation": [0, 1, 0, 0] }],
              "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0, "NORMAL": 1, "TEXCOORD_0": 2 }, "indices": 3, "material": 0 }] }],
              "materials": [{ "pbrMetallicRoughness": { "baseColorTexture": { "index": 0 } } }], "textures": [{ "source": 0 }], "images": [{{image}}],
              "buffers": [{ "uri": "data.bin", "byteLength": {{140 + png.Length}} }],
              "bufferViews": [{ "buffer": 0, "byteLength": 96, "byteStride": 12 }, { "buffer": 0, "byteOffset": 96, "byteLength": 32 },
                { "buffer": 0, "byteOffset": 128, "byteLength": 12 }, { "buffer": 0, "byteOffset": 140, "byteLength": {{png.Length}} }],
              "accessors": [{ "bufferView": 0, "componentType": 5126, "count": 4, "type": "VEC3", "min": [-1, -1, 0], "max": [1, 1, 0] },
                { "bufferView": 0, "byteOffset": 48, "componentType": 5126, "count": 4, "type": "VEC3" },
                { "bufferView": 1, "componentType": 5126, "count": 4, "type": "VEC2" }, { "bufferView": 2, "componentType": 5123, "count": 6, "type": "SCALAR" }] }
            """);
        Resources.AddFolder(folder);
        Resources.Load<Model>("square")!.Template.Copy();
        var target = new RenderTexture(16, 16);
        Shapes.Camera().Target = target;
        Frame();
        target.Read();
        // Lighting changes the shades, so only which channels are lit is compared.
        static (bool, bool, bool) Channels(Color32 color) => (color.R > 60, color.G > 60, color.B > 60);
        // The four points are the middles of the quarters, in the order of the colours: lower
        // left, lower right, upper left, upper right.
        Assert.Equal(colors.Select(Channels),
            ((int[])[4 * 16 + 4, 4 * 16 + 12, 12 * 16 + 4, 12 * 16 + 12]).Select(at => Channels(target.Pixels[at])));
    }
}
