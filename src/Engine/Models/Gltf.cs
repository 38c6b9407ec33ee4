/*
 * Maps the JSON of a glTF file onto plain records, which Parse fills through the source-generated
 * context at the end. GltfFile calls Parse and follows accessor, buffer view and buffer down to
 * the bytes, while ModelReader walks from scene to nodes, meshes, materials and animations.
 * Indexes aren't checked here, so a wrong one fails only where it is used. A top-level list that
 * the file leaves out is empty, so readers can loop without a null check.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Models;

/// <summary>
/// The JSON part of a glTF file, as far as the engine uses it. The names are those of glTF 2.0; objects refer to each other by index.
/// </summary>
sealed partial class Gltf
{
    public int Scene { get; set; }
    public string[] ExtensionsRequired { get; set; } = [];
    public Node[] Nodes { get; set; } = [];
    public NodeList[] Scenes { get; set; } = [];
    public Mesh[] Meshes { get; set; } = [];
    public Skin[] Skins { get; set; } = [];
    public Material[] Materials { get; set; } = [];
    public Texture[] Textures { get; set; } = [];
    public Sampler[] Samplers { get; set; } = [];
    public Source[] Images { get; set; } = [];
    public Animation[] Animations { get; set; } = [];
    public Accessor[] Accessors { get; set; } = [];
    public BufferView[] BufferViews { get; set; } = [];
    public Source[] Buffers { get; set; } = [];

    /// <summary>
    /// The JSON literal null deserializes to null without an error, hence the throw.
    /// </summary>
    public static Gltf Parse(ReadOnlySpan<byte> json) =>
        JsonSerializer.Deserialize(json, Json.Default.Gltf) ?? throw new FormatException("the file holds no glTF");

    public sealed record NodeList(int[]? Nodes);

    /// <summary>
    /// Matrix, if present, replaces the other three. Rotation is in the order x, y, z, w, as
    /// Quaternion has it in memory.
    /// </summary>
    public sealed record Node(string? Name, int[]? Children, int? Mesh, int? Skin, float[]? Matrix, float[]? Translation, float[]? Rotation,
        float[]? Scale);

    public sealed record Mesh(string? Name, Primitive[] Primitives);

    public sealed record Primitive(Dictionary<string, int> Attributes, int? Indices, int? Material, Topology Mode = Topology.Triangles);

    /// <summary>
    /// Strip is 5 and Fan 6. Points and lines have lower numbers, which ModelReader skips by
    /// comparing with Triangles.
    /// </summary>
    public enum Topology { Triangles = 4, Strip, Fan }

    public sealed record Skin(int[] Joints, int? InverseBindMatrices);

    public sealed record Material(string? Name, Surface? PbrMetallicRoughness, string? AlphaMode, bool DoubleSided, JsonElement Extras);

    public sealed record Surface(float[]? BaseColorFactor, TextureUse? BaseColorTexture);

    public sealed record TextureUse(int Index);

    public sealed record Texture(int? Source, int? Sampler);

    public sealed record Sampler(Wrapping WrapS);

    /// <summary>
    /// Other numbers, or 0 when the key is missing, stay unnamed values and lead to repeating.
    /// </summary>
    public enum Wrapping { Clamp = 33071 }

    /// <summary>Where the bytes of an image or a buffer are.</summary>
    public sealed record Source(string? Name, string? Uri, int? BufferView);

    public sealed record Animation(string? Name, Channel[] Channels, KeySampler[] Samplers, JsonElement Extras);

    public sealed record Channel(int Sampler, Target Target);

    public sealed record Target(int? Node, string Path);

    public sealed record KeySampler(int Input, int Output, string? Interpolation);

    public sealed record Accessor(int? BufferView, int ByteOffset, Number ComponentType, bool Normalized, int Count, string Type,
        object? Sparse);

    /// <summary>
    /// The numbers run on from 5120 to UShort at 5123; 5124 is left out, so UInt must restart the
    /// count.
    /// </summary>
    public enum Number { SByte = 5120, Byte, Short, UShort, UInt = 5125, Float }

    /// <summary>
    /// ByteStride is 0 when absent, which GltfFile takes as items packed without gaps.
    /// </summary>
    public sealed record BufferView(int Buffer, int ByteOffset, int ByteLength, int ByteStride);

    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, RespectNullableAnnotations = true,
        GenerationMode = JsonSourceGenerationMode.Metadata)]
    [JsonSerializable(typeof(Gltf))]
    sealed partial class Json : JsonSerializerContext;
}
