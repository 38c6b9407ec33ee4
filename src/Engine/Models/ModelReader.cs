using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Drawing.Shaders;
using Engine.Drawing.Skinning;
using Engine.Objects;
using SharpGLTF.Schema2;
using Material = Engine.Drawing.Material;
using Mesh = Engine.Drawing.Mesh;
using Texture = Engine.Drawing.Texture;

namespace Engine.Models;

/// <summary>
/// Converts a glTF file into objects, meshes, materials and clips. glTF is right-handed, so x is negated to get the engine's left-handed space.
/// </summary>
sealed class ModelReader
{
    readonly ModelRoot _file;
    readonly string _name;
    readonly Dictionary<Node, Transform> _objects = [];
    readonly Dictionary<SharpGLTF.Schema2.Material, Material> _materials = [];
    readonly Dictionary<Image, Texture> _textures = [];
    readonly Dictionary<SharpGLTF.Schema2.Mesh, Mesh> _meshes = [];

    /// <summary>Parses the file and decodes its meshes and pictures. Any thread may do that; only the main thread may call Read.</summary>
    public ModelReader(AssetFile file)
    {
        _name = file.ShortName;
        // Text files name their buffers and pictures, which lie beside them.
        var folder = file.Name[..(file.Name.LastIndexOf('/') + 1)];
        _file = ReadContext.Create(name => file.Folder.Source.Read(folder + Uri.UnescapeDataString(name))).ReadSchema2(new MemoryStream(file.ReadBytes()));
        foreach (var node in _file.LogicalNodes)
        {
            if (node.Mesh == null) continue;
            ReadMesh(node.Mesh, node.Skin);
            foreach (var primitive in node.Mesh.Primitives)
                if (primitive.Material?.FindChannel("BaseColor") is { Texture.PrimaryImage: { } image } channel) ReadTexture(image, channel.TextureSampler);
        }
    }

    public Model Read()
    {
        foreach (var texture in _textures.Values) texture.Upload(forget: true);
        var root = new SceneObject(_name, null, asleep: true);
        var scene = _file.DefaultScene ?? throw new FormatException("the file has no scene");
        foreach (var node in scene.VisualChildren) AddObject(node, root.Transform);
        foreach (var (node, place) in _objects)
            if (node.Mesh != null) AddRenderer(node, place.SceneObject);
        return new Model(root, [.. _file.LogicalAnimations.Select(a => ReadClip(a, root.Transform))], [.. _meshes.Values, .. _materials.Values, .. _textures.Values]);
    }

    void AddObject(Node node, Transform parent)
    {
        var item = new SceneObject(node.Name ?? $"node {node.LogicalIndex}", parent).Transform;
        var local = node.LocalTransform.GetDecomposed();
        (item.LocalPosition, item.LocalRotation, item.LocalScale) = (Turn(local.Translation), Turn(local.Rotation), local.Scale);
        _objects.Add(node, item);
        foreach (var child in node.VisualChildren) AddObject(child, item);
    }

    void AddRenderer(Node node, SceneObject item)
    {
        var materials = node.Mesh.Primitives.Where(p => !IsPatch(p)).Select(p => p.Material == null ? null : ReadMaterial(p.Material)).ToArray();
        if (node.Skin == null)
        {
            item.Add<MeshFilter>().Mesh = ReadMesh(node.Mesh, null);
            item.Add<MeshRenderer>().SharedMaterials = materials;
            return;
        }
        var renderer = item.Add<SkinnedRenderer>();
        renderer.Mesh = ReadMesh(node.Mesh, node.Skin);
        renderer.Bones = [.. node.Skin.Joints.Select(j => _objects[j])];
        renderer.SharedMaterials = materials;
    }

    Mesh ReadMesh(SharpGLTF.Schema2.Mesh source, Skin? skin)
    {
        if (_meshes.TryGetValue(source, out var known)) return known;
        var mesh = new Mesh { Name = source.Name ?? _name };
        var parts = new List<(int, int)>();
        var triangles = new List<int>();
        foreach (var primitive in source.Primitives)
        {
            var (first, start) = (mesh.Positions.Length, triangles.Count);
            var count = primitive.GetVertexAccessor("POSITION").Count;
            mesh.Positions = [.. mesh.Positions, .. primitive.GetVertexAccessor("POSITION").AsVector3Array().Select(Turn)];
            mesh.Normals = Join(mesh.Normals, first, count, primitive.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Turn));
            mesh.Tangents = Join(mesh.Tangents, first, count, primitive.GetVertexAccessor("TANGENT")?.AsVector4Array().Select(t => new Vector4(-t.X, t.Y, t.Z, -t.W)));
            mesh.Colors = Join(mesh.Colors, first, count, primitive.GetVertexAccessor("COLOR_0")?.AsColorArray(1).Select(c => (Color32)new Color(c.X, c.Y, c.Z, c.W)));
            mesh.Uv = Join(mesh.Uv, first, count, ReadUv(primitive, "TEXCOORD_0"));
            mesh.Uv1 = Join(mesh.Uv1, first, count, ReadUv(primitive, "TEXCOORD_1"));
            var marks = primitive.GetVertexAccessor(ModelExtras.Marks)?.AsVector4Array();
            mesh.Uv2 = Join(mesh.Uv2, first, count, marks?.Select(m => new Vector2(m.X, m.Y)));
            mesh.Uv3 = Join(mesh.Uv3, first, count, marks?.Select(m => new Vector2(m.Z, m.W)));
            if (skin != null) mesh.Weights = Join(mesh.Weights, first, count, ReadWeights(primitive));
            foreach (var (a, b, c) in primitive.GetTriangleIndices()) triangles.AddRange([first + a, first + b, first + c]);
            if (IsPatch(primitive)) mesh.Patch = (start, triangles.Count - start);
            else parts.Add((start, triangles.Count - start));
        }
        mesh.Triangles = [.. triangles];
        mesh.SetParts(parts);
        if (skin != null) mesh.BindPoses = [.. skin.InverseBindMatrices.Select(Turn)];
        mesh.Upload();
        return _meshes[source] = mesh;
    }

    /// <summary>Appends a vertex attribute that only some primitives of a mesh may have, and fills in zeros for the others.</summary>
    static T[]? Join<T>(T[]? before, int countBefore, int count, IEnumerable<T>? values) =>
        before == null && values == null ? null : [.. before ?? new T[countBefore], .. values ?? new T[count]];

    static bool IsPatch(MeshPrimitive primitive) => ShaderOf(primitive.Material) == ModelExtras.PatchShader;

    static string ShaderOf(SharpGLTF.Schema2.Material? material) => (string?)(material?.Extras as JsonObject)?[ModelExtras.Shader] ?? ModelExtras.LitShader;

    static IEnumerable<Vector2>? ReadUv(MeshPrimitive primitive, string name) =>
        primitive.GetVertexAccessor(name)?.AsVector2Array().Select(uv => new Vector2(uv.X, 1 - uv.Y));

    static IEnumerable<BoneWeights>? ReadWeights(MeshPrimitive primitive) =>
        primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array().Zip(primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array(), (joints, weights) =>
            new BoneWeights((ushort)joints.X, (ushort)joints.Y, (ushort)joints.Z, (ushort)joints.W, weights / Math.Max(Vector4.Dot(weights, Vector4.One), 1e-6f)));

    Material ReadMaterial(SharpGLTF.Schema2.Material source)
    {
        if (_materials.TryGetValue(source, out var known)) return known;
        var material = new Material(Shader.Require(ShaderOf(source))) { Name = source.Name ?? _name };
        var isClear = source.Alpha == AlphaMode.BLEND;
        if (isClear) material.Queue = 3000;
        if (isClear || source.DoubleSided)
            material.State = new RenderState(isClear ? Blend.Alpha : Blend.None, DepthTest.LessOrEqual, !isClear, source.DoubleSided ? Cull.None : Cull.Back);
        if (source.FindChannel("BaseColor") is { } channel)
        {
            var color = channel.Color;
            material.Values.SetColor("_Color", new Color(color.X, color.Y, color.Z, color.W));
            if (channel.Texture?.PrimaryImage is { } image) material.Values.SetTexture("_MainTex", ReadTexture(image, channel.TextureSampler));
        }
        return _materials[source] = material;
    }

    Texture ReadTexture(Image image, TextureSampler? sampler)
    {
        if (_textures.TryGetValue(image, out var known)) return known;
        var texture = PictureFile.Read(image.Content.Content.Span, mipmaps: true) ?? throw new FormatException($"picture '{image.Name}' is no PNG, JPEG or WebP, or damaged");
        texture.Name = image.Name ?? _name;
        texture.Wrap = sampler?.WrapS == TextureWrapMode.CLAMP_TO_EDGE ? TextureWrap.Clamp : TextureWrap.Repeat;
        return _textures[image] = texture;
    }

    AnimationClip ReadClip(Animation source, Transform root)
    {
        var tracks = new List<AnimationTrack>();
        foreach (var channel in source.Channels)
        {
            if (channel.TargetNode == null || !_objects.TryGetValue(channel.TargetNode, out var target)) continue;
            var path = PathOf(target, root);
            if (channel.GetTranslationSampler() is { } position) tracks.Add(ReadTrack(path, "Transform.LocalPosition", position, static v => Turn(v).AsVector4()));
            if (channel.GetRotationSampler() is { } rotation) tracks.Add(ReadTrack(path, "Transform.LocalRotation", rotation, static q => Turn(q).AsVector4()));
            if (channel.GetScaleSampler() is { } scale) tracks.Add(ReadTrack(path, "Transform.LocalScale", scale, static v => v.AsVector4()));
        }
        var loops = (bool?)(source.Extras as JsonObject)?[ModelExtras.Loops] ?? false;
        return new AnimationClip { Name = source.Name ?? $"clip {source.LogicalIndex}", Loops = loops, Tracks = [.. tracks] };
    }

    static AnimationTrack ReadTrack<T>(string path, string member, IAnimationSampler<T> sampler, Func<T, Vector4> turn)
    {
        var times = new List<float>();
        var values = new List<Vector4>();
        if (sampler.InterpolationMode == AnimationInterpolationMode.CUBICSPLINE)
        {
            foreach (var (time, (slopeIn, value, slopeOut)) in sampler.GetCubicKeys())
            {
                times.Add(time);
                values.AddRange([turn(slopeIn), turn(value), turn(slopeOut)]);
            }
            return new AnimationTrack(path, member, KeyShape.Smooth, [.. times], [.. values]);
        }
        foreach (var (time, value) in sampler.GetLinearKeys())
        {
            times.Add(time);
            values.Add(turn(value));
        }
        return new AnimationTrack(path, member, sampler.InterpolationMode == AnimationInterpolationMode.STEP ? KeyShape.Steps : KeyShape.Linear, [.. times], [.. values]);
    }

    static string PathOf(Transform at, Transform root) =>
        at.Parent is { } parent && !ReferenceEquals(parent, root) ? $"{PathOf(parent, root)}/{at.SceneObject.Name}" : at.SceneObject.Name;

    static Vector3 Turn(Vector3 v) => v with { X = -v.X };

    static Quaternion Turn(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    static Matrix4x4 Turn(Matrix4x4 m)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        return mirror * m * mirror;
    }
}
