/*
 * Turns a parsed glTF file into a Model in two steps. The constructor decodes the meshes that
 * nodes use and the pictures of their materials; Read then builds the object tree, adds renderers,
 * converts clips, uploads the textures and hands everything made to the Model. The dictionaries
 * carry results between the steps and let things with the same index be shared. Read is meant for
 * one call, since a second would find its nodes already in _objects and throw. Geometry, node
 * transforms, bind poses and animation keys must all be mirrored in the same way, or skins and
 * clips would no longer fit their objects.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Drawing.Shaders;
using Engine.Drawing.Skinning;
using Engine.Objects;

namespace Engine.Models;

/// <summary>
/// Converts a glTF file into objects, meshes, materials and clips. glTF is right-handed, so x is
/// negated to get the engine's left-handed space.
/// </summary>
sealed class ModelReader
{
    readonly GltfFile _file;
    readonly Gltf _json;
    readonly string _name;

    // What has been made so far, by its index in the file.
    readonly Dictionary<int, Transform> _objects = [];
    readonly Dictionary<int, string> _paths = [];           // from the root, as animation tracks name their objects
    readonly Dictionary<int, Material> _materials = [];
    readonly Dictionary<int, Texture> _textures = [];
    readonly Dictionary<int, Mesh> _meshes = [];

    /// <summary>Parses the file and decodes its meshes and pictures. Any thread may do that; only the main thread may call Read.</summary>
    public ModelReader(AssetFile file)
    {
        _name = file.ShortName;
        _file = new GltfFile(file);
        _json = _file.Json;
        foreach (var node in _json.Nodes)
        {
            // Bind poses are stored in the mesh, so they come from the skin of the first node that
            // uses it.
            if (node.Mesh is not { } mesh || _meshes.ContainsKey(mesh)) continue;
            _meshes[mesh] = ReadMesh(_json.Meshes[mesh], node.Skin is { } skin ? _json.Skins[skin] : null);
            // Decoding the pictures here leaves Read with mere lookups in _textures.
            foreach (var primitive in _json.Meshes[mesh].Primitives)
                if (primitive.Material is { } material) ReadTexture(_json.Materials[material]);
        }
    }

    public Model Read()
    {
        // A file that names no scene gets index 0. An index out of range gives null, and so the
        // exception.
        var scene = _json.Scenes.ElementAtOrDefault(_json.Scene) ?? throw new FormatException("the file has no scene");
        var root = new SceneObject(_name, null, asleep: true);
        // The null path keeps the root's own name out of the animation paths.
        foreach (var node in scene.Nodes ?? []) AddObject(node, root.Transform, null);
        // A second pass, because a skin may name joints anywhere in the tree, and they must all be
        // in _objects by then.
        foreach (var (node, place) in _objects) AddRenderer(_json.Nodes[node], place.SceneObject);
        AnimationClip[] clips = [.. _json.Animations.Select(ReadClip)];
        // Last, so that a damaged file leaves nothing on the GPU.
        foreach (var texture in _textures.Values) texture.Upload(forget: true);
        return new Model(root, clips, [.. _meshes.Values, .. _materials.Values, .. _textures.Values]);
    }

    void AddObject(int index, Transform parent, string? parentPath)
    {
        // This also ends the recursion when a node is its own descendant: the second visit throws.
        if (_objects.ContainsKey(index)) throw new FormatException($"node {index} has two parents, or contains itself");
        var node = _json.Nodes[index];
        var item = new SceneObject(node.Name ?? $"node {index}", parent).Transform;
        var path = parentPath == null ? item.Name : $"{parentPath}/{item.Name}";
        _objects[index] = item;
        _paths[index] = path;
        // Paths repeat the names of all ancestors, so they grow with the square of the depth: a
        // chain of 1000 nodes with names of 10 letters takes about 11 MB.
        _file.CountMemory(path.Length * sizeof(char));
        var position = Numbers(node.Translation, Vector3.Zero);
        var rotation = Numbers(node.Rotation, Quaternion.Identity);
        var scale = Numbers(node.Scale, Vector3.One);
        // glTF stores matrices by column for column vectors, which in memory equals rows for row
        // vectors, so the 16 numbers need no transposing.
        if (node.Matrix != null && !Matrix4x4.Decompose(Numbers(node.Matrix, Matrix4x4.Identity), out scale, out rotation, out position))
            throw new FormatException($"the matrix of node {index} is skewed");
        item.LocalPosition = Turn(position);
        item.LocalRotation = Turn(rotation);
        // Mirroring x leaves a scale along the axes as it is.
        item.LocalScale = scale;
        foreach (var child in node.Children ?? []) AddObject(child, item, path);
    }

    void AddRenderer(Gltf.Node node, SceneObject item)
    {
        if (node.Mesh is not { } mesh) return;
        // Leaves out the patch, as ReadMesh does when it lists the parts, so that material i
        // belongs to part i. A primitive without a material keeps its place with null.
        var materials = _json.Meshes[mesh].Primitives.Where(p => !IsPatch(p))
            .Select(p => p.Material is { } material ? ReadMaterial(material) : null).ToArray();
        // Many nodes can share one mesh and skin, yet each gets its own arrays of materials and
        // bones. At 8 bytes a reference, 3 primitives and 50 joints count as 424 bytes.
        _file.CountMemory((long)nint.Size
            * (_json.Meshes[mesh].Primitives.Length + (node.Skin is { } used ? _json.Skins[used].Joints.Length : 0)));
        if (node.Skin is not { } skin)
        {
            item.Add<MeshFilter>().Mesh = _meshes[mesh];
            item.Add<MeshRenderer>().SharedMaterials = materials;
            return;
        }
        var renderer = item.Add<SkinnedRenderer>();
        renderer.Mesh = _meshes[mesh];
        // Bones keep the order of the skin's joints, to which the vertices' joint numbers and the
        // bind poses refer. A joint outside the scene isn't in _objects and throws.
        renderer.Bones = Array.ConvertAll(_json.Skins[skin].Joints, joint => _objects[joint]);
        renderer.SharedMaterials = materials;
    }

    Mesh ReadMesh(Gltf.Mesh source, Gltf.Skin? skin)
    {
        var primitives = source.Primitives;
        // The number of positions sets how many vertices each primitive takes up in the joined
        // arrays. A primitive without POSITION throws.
        var counts = Array.ConvertAll(primitives, primitive => _json.Accessors[primitive.Attributes["POSITION"]].Count);
        var mesh = new Mesh
        {
            Name = source.Name ?? _name,
            Positions = Join<Vector3>("POSITION") ?? [],
            Normals = Join<Vector3>("NORMAL"),
            Tangents = Join<Vector4>("TANGENT"),
            Uv = Join<Vector2>("TEXCOORD_0"),
            Uv1 = Join<Vector2>("TEXCOORD_1"),
        };
        // These loops change the arrays in place, which is fine because GltfFile.Read makes a new
        // one for each call. A missing attribute is null, whose span is empty.
        foreach (ref var position in mesh.Positions.AsSpan()) position.X = -position.X;
        foreach (ref var normal in mesh.Normals.AsSpan()) normal.X = -normal.X;
        foreach (ref var tangent in mesh.Tangents.AsSpan())
        {
            tangent.X = -tangent.X;
            // W is the sign of the bitangent, the cross product of normal and tangent. Mirroring
            // reverses that product, so the sign must flip too.
            tangent.W = -tangent.W;
        }
        // glTF counts v from the top of the picture; 0.25 becomes 0.75.
        foreach (ref var uv in mesh.Uv.AsSpan()) uv.Y = 1 - uv.Y;
        foreach (ref var uv in mesh.Uv1.AsSpan()) uv.Y = 1 - uv.Y;
        if (Join<Vector4>("COLOR_0") is { } colors)
            mesh.Colors = Array.ConvertAll(colors, static c => (Color32)new Color(c.X, c.Y, c.Z, c.W));
        if (Join<Vector4>(ModelExtras.Marks) is { } marks)
        {
            mesh.Uv2 = Array.ConvertAll(marks, static m => new Vector2(m.X, m.Y));
            mesh.Uv3 = Array.ConvertAll(marks, static m => new Vector2(m.Z, m.W));
        }
        if (skin != null)
        {
            if (Join<Vector4>("JOINTS_0") is { } joints && Join<Vector4>("WEIGHTS_0") is { } weights)
                mesh.Weights = [.. joints.Zip(weights, ToBoneWeights)];
            // Without matrices each joint gets the identity, so that the poses still match the
            // joints in number.
            mesh.BindPoses = skin.InverseBindMatrices is { } poses
                ? Array.ConvertAll(_file.Read<Matrix4x4>(poses), Turn)
                : [.. skin.Joints.Select(static _ => Matrix4x4.Identity)];
        }

        var parts = new List<(int, int)>();
        var triangles = new List<int>();
        // Indices count from the primitive's own first vertex. With 4 and 3 vertices, index 2 of
        // the second primitive becomes 6.
        var first = 0;
        foreach (var (primitive, count) in primitives.Zip(counts))
        {
            var start = triangles.Count;
            AddTriangles(primitive, first, count, triangles);
            first += count;
            // The patch's triangles lie in the same list as the others, but are no part, so they
            // use up no material.
            if (IsPatch(primitive)) mesh.Patch = (start, triangles.Count - start);
            else parts.Add((start, triangles.Count - start));
        }
        mesh.Triangles = [.. triangles];
        mesh.SetParts(parts);
        mesh.Upload();
        return mesh;

        // One vertex attribute of all primitives in one array, with zeros for the primitives that lack it. Null if none has it.
        T[]? Join<T>(string name) where T : unmanaged
        {
            // The filler is the alpha of a colour that has only three components.
            var pieces = Array.ConvertAll(primitives,
                primitive => primitive.Attributes.TryGetValue(name, out var accessor) ? _file.Read<T>(accessor, filler: 1) : null);
            // A single primitive needs no joining, and its array is returned uncopied.
            if (pieces.Length == 1 || Array.TrueForAll(pieces, static piece => piece == null)) return pieces.FirstOrDefault();
            var all = new T[counts.Sum()];
            // The offset moves on by the primitive's vertex count even where the piece is null,
            // which keeps all attributes aligned. A piece longer than its count throws, as the
            // target span is too short.
            for (int i = 0, at = 0; i < pieces.Length; at += counts[i++]) pieces[i].AsSpan().CopyTo(all.AsSpan(at, counts[i]));
            return all;
        }
    }

    /// <summary>
    /// The front of a glTF triangle is anticlockwise and the engine's clockwise, so two corners swap. Points and lines give no triangles.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void AddTriangles(Gltf.Primitive primitive, int firstVertex, int vertexCount, List<int> triangles)
    {
        if (primitive.Mode < Gltf.Topology.Triangles) return;
        // Without indices the vertices are used in their order.
        var indices = primitive.Indices is { } accessor ? _file.ReadIndices(accessor) : [.. Enumerable.Range(0, vertexCount)];
        triangles.EnsureCapacity(triangles.Count + indices.Length);
        // Here i is the last corner of a triangle: 2, 5, 8 in a list, but 2, 3, 4 in a strip or
        // fan. Leftover corners at the end of a list are dropped.
        for (var i = 2; i < indices.Length; i += primitive.Mode == Gltf.Topology.Triangles ? 3 : 1)
        {
            // Every second triangle of a strip winds the other way, so a and b trade places there.
            // Indices 0 to 3 give 0, 2, 1 and 2, 3, 1 as a strip, but 0, 2, 1 and 0, 3, 2 as a
            // fan.
            var (a, b) = primitive.Mode switch
            {
                Gltf.Topology.Fan => (0, i - 1),
                Gltf.Topology.Strip when i % 2 == 1 => (i - 1, i - 2),
                _ => (i - 2, i - 1),
            };
            triangles.Add(firstVertex + indices[a]);
            triangles.Add(firstVertex + indices[i]);
            triangles.Add(firstVertex + indices[b]);
        }
    }

    /// <summary>
    /// Dividing by the sum makes the weights add up to 1: (2, 1, 1, 0) becomes (0.5, 0.25, 0.25,
    /// 0). The lower bound avoids dividing by zero, and weights that are all zero stay zero.
    /// </summary>
    static BoneWeights ToBoneWeights(Vector4 joints, Vector4 weights) =>
        new((ushort)joints.X, (ushort)joints.Y, (ushort)joints.Z, (ushort)joints.W,
            weights / Math.Max(Vector4.Dot(weights, Vector4.One), 1e-6f));

    bool IsPatch(Gltf.Primitive primitive) => primitive.Material is { } material
        && ShaderOf(_json.Materials[material]) == ModelExtras.PatchShader;

    /// <summary>
    /// A missing key and a JSON null both lead to the lit shader; a value of another kind than text
    /// throws.
    /// </summary>
    static string ShaderOf(Gltf.Material material) => Extra(material.Extras, ModelExtras.Shader)?.GetString() ?? ModelExtras.LitShader;

    /// <summary>
    /// Absent extras are a default JsonElement of kind Undefined, on which TryGetProperty would
    /// throw, so the kind is checked first.
    /// </summary>
    static JsonElement? Extra(JsonElement extras, string key) =>
        extras.ValueKind == JsonValueKind.Object && extras.TryGetProperty(key, out var value) ? value : null;

    Material ReadMaterial(int index)
    {
        if (_materials.TryGetValue(index, out var known)) return known;
        var source = _json.Materials[index];
        var material = new Material(Shader.Require(ShaderOf(source))) { Name = source.Name ?? _name };
        var isClear = source.AlphaMode == "BLEND";
        if (isClear) material.Queue = 3000;
        // An opaque, one-sided material keeps the state that it was made with.
        if (isClear || source.DoubleSided)
            material.State = new RenderState(isClear ? Blend.Alpha : Blend.None, DepthTest.LessOrEqual, !isClear,
                source.DoubleSided ? Cull.None : Cull.Back);
        if (source.PbrMetallicRoughness is { } surface)
        {
            var color = Numbers(surface.BaseColorFactor, Vector4.One);
            material.Values.SetColor("_Color", new Color(color.X, color.Y, color.Z, color.W));
            if (ReadTexture(source) is { } texture) material.Values.SetTexture("_MainTex", texture);
        }
        _materials[index] = material;
        return material;
    }

    /// <summary>The picture of the material's base colour, if it has one.</summary>
    Texture? ReadTexture(Gltf.Material material)
    {
        if (material.PbrMetallicRoughness?.BaseColorTexture is not { } use || _json.Textures[use.Index] is not { Source: { } index } source)
            return null;
        // The key is the image, not the glTF texture, so two textures with one picture share the
        // result, including the wrapping of whichever came first.
        if (_textures.TryGetValue(index, out var known)) return known;
        var image = _json.Images[index];
        var texture = PictureFile.Read(_file.Bytes(image).Span, mipmaps: true)
            ?? throw new FormatException($"picture '{image.Name}' is no PNG, JPEG or WebP, or damaged, or too large");
        // Counts the decoded size, which can be far larger than the compressed picture.
        _file.CountMemory(texture.Data.Length);
        texture.Name = image.Name ?? _name;
        texture.Wrap = source.Sampler is { } sampler && _json.Samplers[sampler].WrapS == Gltf.Wrapping.Clamp
            ? TextureWrap.Clamp
            : TextureWrap.Repeat;
        _textures[index] = texture;
        return texture;
    }

    AnimationClip ReadClip(Gltf.Animation source, int index)
    {
        var tracks = new List<AnimationTrack>();
        foreach (var channel in source.Channels)
        {
            // The mirrors match the Turn methods: x for positions, y and z for rotations.
            var (member, mirror) = channel.Target.Path switch
            {
                "translation" => ("Transform.LocalPosition", new Vector4(-1, 1, 1, 1)),
                "rotation" => ("Transform.LocalRotation", new Vector4(1, -1, -1, 1)),
                "scale" => ("Transform.LocalScale", Vector4.One),
                _ => (null, default),
            };
            // Skips channels for other properties, such as morph weights, and for nodes outside
            // the scene, which have no path.
            if (member == null || channel.Target.Node is not { } node || !_paths.TryGetValue(node, out var path)) continue;
            var sampler = source.Samplers[channel.Sampler];
            var values = _file.Read<Vector4>(sampler.Output);
            // Cubic keys hold a tangent before and after each value, and the same mirror holds for
            // all three.
            foreach (ref var value in values.AsSpan()) value *= mirror;
            var shape = sampler.Interpolation switch { "CUBICSPLINE" => KeyShape.Smooth, "STEP" => KeyShape.Steps, _ => KeyShape.Linear };
            tracks.Add(new AnimationTrack(path, member, shape, _file.Read<float>(sampler.Input), values));
        }
        return new AnimationClip
        {
            Name = source.Name ?? $"clip {index}",
            Loops = Extra(source.Extras, ModelExtras.Loops)?.GetBoolean() ?? false,
            Tracks = [.. tracks],
        };
    }

    /// <summary>A JSON list of numbers as a vector or matrix.</summary>
    static T Numbers<T>(float[]? numbers, T absent) where T : unmanaged
    {
        // A null array becomes an empty span and passes. Too few numbers for T make the read below
        // throw; surplus ones are ignored.
        GltfFile.CheckFinite(numbers);
        return numbers == null ? absent : MemoryMarshal.Read<T>(MemoryMarshal.AsBytes(numbers.AsSpan()));
    }

    static Vector3 Turn(Vector3 v) => v with { X = -v.X };

    /// <summary>
    /// A turn about x looks the same in a mirror across x, while turns about y and z reverse.
    /// </summary>
    static Quaternion Turn(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    static Matrix4x4 Turn(Matrix4x4 m)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        // The mirror is its own inverse, so it leads into glTF's space and back out. M11 is
        // negated twice and stays, while M41, the shift along x, flips.
        return mirror * m * mirror;
    }
}
