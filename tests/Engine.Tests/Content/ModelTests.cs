/*
 * Writes small glTF files by hand and checks how they load as a Model. A sound one, s_strip, is
 * checked for its geometry and then spoiled in one place at a time, and another repeats its data
 * until a limit stops it. Load puts the text into the resources folder and returns the model,
 * which exists even for a damaged file.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Drawing;
using Engine.Models;
using Testing;
using Xunit;

namespace Engine.Tests.Content;

/// <summary>The forms of glTF that other tools write and the packer doesn't.</summary>
public sealed class ModelTests : Headless
{
    /// <summary>Four corners, each a position followed by a colour without alpha.</summary>
    static readonly float[] s_corners = [1, 0, 0, 1, 0, 0, 2, 0, 0, 0, 1, 0, 1, 1, 0, 0, 0, 1, 2, 1, 0, 1, 1, 1];

    /// <summary>
    /// Must stay below s_corners, since static fields are set in the order of the text. A corner
    /// takes 6 floats, or 24 bytes, so the colours begin at 12 and four corners fill 96.
    /// </summary>
    static readonly string s_strip = $$$"""
        {
          "scenes": [{ "nodes": [0] }],
          "nodes": [{ "name": "top", "children": [1], "matrix": [2,0,0,0, 0,2,0,0, 0,0,2,0, 5,6,7,1] }, { "name": "strip", "mesh": 0 }],
          "meshes": [{ "primitives": [{ "mode": 5, "attributes": { "POSITION": 0, "COLOR_0": 1 } }] }],
          "accessors": [
            { "bufferView": 0, "componentType": 5126, "count": 4, "type": "VEC3" },
            { "bufferView": 0, "byteOffset": 12, "componentType": 5126, "count": 4, "type": "VEC3" }
          ],
          "bufferViews": [{ "buffer": 0, "byteLength": 96, "byteStride": 24 }],
          "buffers": [{ "uri": "data:application/octet-stream;base64,{{{Convert.ToBase64String(MemoryMarshal.AsBytes(s_corners.AsSpan()))}}}" }]
        }
        """;

    protected override HostOptions Options => base.Options with { ContentFolder = Path.Combine(base.Options.DataFolder!, "content") };

    [Fact]
    public void An_interleaved_strip_below_a_matrix_is_mirrored_into_the_engines_space()
    {
        var top = Load(s_strip).Template.Transform.Find("top")!;
        // The engine's x runs the other way, so x changes its sign in the matrix and in the
        // positions alike.
        Assert.Equal((new Vector3(-5, 6, 7), new Vector3(2)), (top.LocalPosition, top.LocalScale));
        var mesh = top.Find("strip")!.Get<MeshFilter>()!.Mesh!;
        Assert.Equal([new(-1, 0, 0), new(-2, 0, 0), new(-1, 1, 0), new(-2, 1, 0)], mesh.Positions);
        // Mirroring turns triangles inside out, so their order is reversed: 0, 1, 2 becomes 0, 2,
        // 1. In a strip every second triangle already turns the other way, hence 2, 3, 1 from 1,
        // 3, 2.
        Assert.Equal([0, 2, 1, 2, 3, 1], mesh.Triangles);
        Assert.Equal((Color32)new Color(0, 1, 0), mesh.Colors![1]);
    }

    [Theory]
    [InlineData("\"count\": 4", "\"count\": 2000000000", "points beyond its data")]
    [InlineData("\"byteLength\": 96", "\"byteLength\": 97", "points beyond its data")]
    [InlineData("\"mesh\": 0", "\"children\": [0]", "contains itself")]
    [InlineData("\"byteOffset\": 12", "\"sparse\": {}", "sparse")]
    [InlineData("\"scenes\"", "\"extensionsRequired\": [\"packed\"], \"scenes\"", "needs the extension packed")]
    [InlineData("[2,0,0,0,", "[1e39,0,0,0,", "not finite")]
    [InlineData("base64,AACAPw", "base64,AADAfw", "not finite")]
    public void A_damaged_file_is_named_with_the_reason(string good, string bad, string reason)
    {
        Expect(reason);
        // The row's first text has to occur in s_strip as written; otherwise Replace changes
        // nothing and the model isn't named broken.
        Assert.Equal("broken", Load(s_strip.Replace(good, bad)).Template.Name);
    }

    [Fact]
    public void A_small_file_that_names_the_same_data_again_and_again_cannot_fill_the_memory()
    {
        // 300 times 90000 positions of 12 bytes are 324 million bytes, above the 268 million of
        // 256 MiB, though the buffer holds only 90000 bytes.
        var primitives = string.Join(",", Enumerable.Repeat("""{ "attributes": { "POSITION": 0 } }""", 300));
        Expect("more than 256 MiB");
        Load($$"""
            {
              "scenes": [{ "nodes": [0] }], "nodes": [{ "mesh": 0 }], "meshes": [{ "primitives": [{{primitives}}] }],
              "accessors": [{ "bufferView": 0, "componentType": 5121, "count": 90000, "type": "SCALAR" }],
              "bufferViews": [{ "byteLength": 90000 }], "buffers": [{ "uri": "data:;base64,{{new string('A', 120_000)}}" }]
            }
            """);
    }

    static Model Load(string gltf)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Content, "resources")).FullName;
        File.WriteAllText(Path.Combine(folder, "thing.gltf"), gltf);
        return Resources.Load<Model>("thing")!;
    }
}
