/*
 * Turns a recipe file into the bytes of a binary glTF file. Make reads the recipe, and the
 * constructor does the building: for each bone it makes a node and appends a box to the shared
 * vertex lists, then it makes the skin, turns the lists into a mesh and adds the clips. Bones are
 * looked up by name among those already made, so a parent must stand before its children. The two
 * Turn methods carry values into glTF's space, and a value must pass through them just once.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Packer.Models;

/// <summary>Writes a figure as glTF: one skinned mesh with a bone for each joint. x is negated, because glTF is right-handed.</summary>
sealed class FigureWriter
{
    /// <summary>
    /// The sides of a unit box, in the figure's space: each side's lower left corner as seen from outside, then its right and up edges.
    /// </summary>
    static readonly (Vector3 Corner, Vector3 Right, Vector3 Up)[] s_sides =
    [
        (new(0, 0, 0), new(1, 0, 0), new(0, 1, 0)),
        (new(1, 0, 1), new(-1, 0, 0), new(0, 1, 0)),
        (new(1, 0, 0), new(0, 0, 1), new(0, 1, 0)),
        (new(0, 0, 1), new(0, 0, -1), new(0, 1, 0)),
        (new(0, 1, 0), new(1, 0, 0), new(0, 0, 1)),
        (new(0, 0, 1), new(1, 0, 0), new(0, 0, -1)),
    ];

    readonly ModelRoot _file = ModelRoot.CreateModel();
    /// <summary>
    /// A bone's place in the order of adding is also its joint number in the skin.
    /// </summary>
    readonly Dictionary<string, Node> _bones = [];
    /// <summary>
    /// The vertex lists run in parallel, one entry in each for a vertex; _triangles holds indices
    /// into them.
    /// </summary>
    readonly List<Vector3> _positions = [], _normals = [];
    readonly List<Color32> _colors = [];
    readonly List<ulong> _joints = [];
    readonly List<int> _triangles = [];

    FigureWriter(FigureRecipe recipe)
    {
        var scene = _file.UseScene("figure");
        foreach (var bone in recipe.Bones)
        {
            var parent = bone.Parent == null ? null : Find(bone.Parent);
            var node = parent?.CreateNode(bone.Name) ?? scene.CreateNode(bone.Name);
            // Must be set before AddBox is called, which needs the node's world position.
            node.LocalTransform = Matrix4x4.CreateTranslation(Turn(new Vector3(bone.At)));
            // Runs before the bone enters _bones, because AddBox takes the count so far as the
            // joint number: 0 for the first bone.
            AddBox(bone, node.WorldMatrix.Translation);
            _bones.Add(bone.Name, node);
        }
        var skin = _file.CreateSkin("figure");
        // Takes a vertex from the model's space to the joint's. Nodes at rest only shift, so
        // moving back by the joint's world position is enough.
        skin.BindJoints([.. _bones.Values.Select(b => (b, Matrix4x4.CreateTranslation(-b.WorldMatrix.Translation)))]);
        var body = scene.CreateNode("body");
        body.Mesh = CreateMesh();
        body.Skin = skin;
        foreach (var clip in recipe.Clips) AddClip(clip);
    }

    /// <summary>Puts the file beside the recipe.</summary>
    public static void Write(string recipe) => File.WriteAllBytes(recipe.Replace(".recipe.json", ".glb", StringComparison.Ordinal), Make(recipe));

    public static byte[] Make(string recipe)
    {
        try
        {
            return [.. new FigureWriter(FigureRecipe.Read(recipe))._file.WriteGLB()];
        }
        catch (Exception e) when (e is JsonException or FormatException or ArgumentException)
        {
            // Puts the recipe's path before errors in its content, such as the ArgumentException
            // for two bones of one name, for two keys at one time or for a box of fewer than six
            // numbers.
            throw new FormatException($"{recipe}: {e.Message}", e);
        }
    }

    void AddBox(FigureRecipe.Bone bone, Vector3 joint)
    {
        var from = new Vector3(bone.Box.AsSpan(0, 3));
        var size = new Vector3(bone.Box.AsSpan(3, 3)) - from;
        if (!Color.TryParse(bone.Color, out var color)) throw new FormatException($"Bone '{bone.Name}': '{bone.Color}' is no colour");
        foreach (var (corner, right, up) in s_sides)
        {
            var first = _positions.Count;
            foreach (var point in new[] { corner, corner + up, corner + up + right, corner + right })
            {
                // The joint is in glTF's space already, so only the box's point is turned. With
                // the box [-1, 0, -1, 1, 2, 1], the unit corner (1, 1, 0) becomes (1, 2, -1), and
                // turned (-1, 2, -1).
                _positions.Add(joint + Turn(from + point * size));
                _normals.Add(Turn(Vector3.Cross(up, right)));
                _colors.Add(color);
                // The eight bytes are read as four 16-bit joint numbers, lowest first, so joint 5
                // gives 5, 0, 0, 0.
                _joints.Add((ulong)_bones.Count);
            }
            _triangles.AddRange([first, first + 1, first + 2, first + 2, first + 3, first]);
        }
    }

    Mesh CreateMesh()
    {
        var mesh = _file.CreateMesh("figure");
        var primitive = mesh.CreatePrimitive();
        Add("POSITION", _positions, DimensionType.VEC3, EncodingType.FLOAT, false);
        Add("NORMAL", _normals, DimensionType.VEC3, EncodingType.FLOAT, false);
        Add("COLOR_0", _colors, DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);
        Add("JOINTS_0", _joints, DimensionType.VEC4, EncodingType.UNSIGNED_SHORT, false);
        // The first joint has the whole weight, so a box follows its bone rigidly.
        Add("WEIGHTS_0", _positions.ConvertAll(_ => Vector4.UnitX), DimensionType.VEC4, EncodingType.FLOAT, false);
        var indices = _file.CreateAccessor();
        indices.SetIndexData(View(_triangles, BufferMode.ELEMENT_ARRAY_BUFFER), 0, _triangles.Count, IndexEncodingType.UNSIGNED_INT);
        primitive.SetIndexAccessor(indices);
        return mesh;

        void Add<T>(string name, List<T> values, DimensionType dimensions, EncodingType encoding, bool normalized) where T : unmanaged
        {
            var accessor = _file.CreateAccessor();
            accessor.SetVertexData(View(values, BufferMode.ARRAY_BUFFER), 0, values.Count, new AttributeFormat(dimensions, encoding, normalized));
            primitive.SetVertexAccessor(name, accessor);
        }

        BufferView View<T>(List<T> values, BufferMode mode) where T : unmanaged =>
            _file.UseBufferView(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values)).ToArray(), 0, null, 0, mode);
    }

    void AddClip(FigureRecipe.Clip clip)
    {
        var animation = _file.CreateAnimation(clip.Name);
        foreach (var (bone, keys) in clip.Turns ?? [])
            animation.CreateRotationChannel(Find(bone), keys.ToDictionary(k => k[0], k => Turn(Maths.FromEuler(new Vector3(k.AsSpan(1, 3))))));
        // A key replaces the node's translation instead of adding to it: with At [0, 1, 0], the
        // key [0, 0, 1.2, 0] puts the joint at height 1.2.
        foreach (var (bone, keys) in clip.Moves ?? [])
            animation.CreateTranslationChannel(Find(bone), keys.ToDictionary(k => k[0], k => Turn(new Vector3(k.AsSpan(1, 3)))));
    }

    Node Find(string bone) => _bones.TryGetValue(bone, out var node) ? node : throw new FormatException($"There is no bone '{bone}' before its use");

    static Vector3 Turn(Vector3 v) => v with { X = -v.X };

    /// <summary>
    /// Mirroring x keeps the x part of a rotation's axis and reverses the sense of turns about y
    /// and z.
    /// </summary>
    static Quaternion Turn(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);
}
