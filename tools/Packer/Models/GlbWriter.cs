/*
 * Turns a finished ModelBuilder into the bytes of a binary glTF file. The constructor makes a node
 * for each bone, then one primitive for each shader's faces, and, if the skeleton has joints, the
 * skin and the clips. Clips are sampled from their curves into plain keys, since Clip computes its
 * values only on demand. Positions, normals, rotations and offsets pass through Flip once, on
 * their way into the file.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using Engine;
using Engine.Models;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Packer.Models;

/// <summary>
/// Writes a built model as binary glTF: one mesh in a node "body", and the bones beside it. glTF is right-handed with anticlockwise fronts,
/// so x is negated and triangles are reversed.
/// </summary>
sealed class GlbWriter
{
    const int KeysPerSecond = 30;

    readonly ModelRoot _file = ModelRoot.CreateModel();
    readonly Dictionary<string, Node> _nodes = [];
    readonly Skeleton _skeleton;

    GlbWriter(ModelBuilder model)
    {
        _skeleton = model.Skeleton;
        var scene = _file.UseScene("model");
        foreach (var bone in _skeleton.Bones)
        {
            // The parent's node must exist by now, so the skeleton has to list parents before
            // children.
            var node = bone.Parent == null ? scene.CreateNode(bone.Name) : _nodes[bone.Parent].CreateNode(bone.Name);
            _nodes[bone.Name] = node;
            // Only bones without a parent take the scale, and those below inherit it. A model
            // without bones has its size in the faces already.
            node.LocalTransform = new SharpGLTF.Transforms.AffineTransform(bone.Parent == null ? model.RootScale : Vector3.One,
                Quaternion.Identity, Flip(RestOf(bone)));
        }
        var body = scene.CreateNode("body");
        body.Mesh = _file.CreateMesh("body");
        foreach (var part in model.Parts) AddPart(body.Mesh, part.Key, part);
        // Without joints the mesh stays unskinned and no clip is written; AddPart leaves out the
        // joint attributes on the same condition.
        if (_skeleton.Joints.Count == 0) return;
        body.Skin = _file.CreateSkin("skeleton");
        // Corners refer to joints by number, so the order here must match those numbers. The
        // matrices leave out the root's scale, because the faces are built at size 1: under a root
        // at the origin with scale 2, a corner at height 1.5 on a joint at height 1 lies 0.5 above
        // it, and ends at 2 + 1 = 3.
        body.Skin.BindJoints(
            [.. _skeleton.Joints.Select(bone => (_nodes[bone.Name], Matrix4x4.CreateTranslation(-Flip(new Vector3(bone.At)))))]);
        foreach (var clip in _skeleton.Clips) AddClip(clip);
    }

    public static byte[] Write(ModelBuilder model) => [.. new GlbWriter(model)._file.WriteGLB()];

    /// <summary>
    /// At is in the model's space, but a node needs the offset from its parent: a bone at (0.3,
    /// 1.5, 0) under one at (0, 1, 0) gets (0.3, 0.5, 0).
    /// </summary>
    Vector3 RestOf(Bone bone) => new Vector3(bone.At) - (bone.Parent == null ? Vector3.Zero : new Vector3(_skeleton.Find(bone.Parent).At));

    void AddPart(Mesh mesh, string shader, IEnumerable<Face> faces)
    {
        var numbers = new Dictionary<Corner, int>();
        var corners = new List<Corner>();
        var triangles = new List<int>();
        foreach (var face in faces)
            for (var i = 2; i < face.Corners.Length; i++)
                triangles.AddRange([NumberOf(face.Corners[0]), NumberOf(face.Corners[i]), NumberOf(face.Corners[i - 1])]);

        var primitive = mesh.CreatePrimitive();
        primitive.Material = _file.CreateMaterial(shader);
        primitive.Material.Extras = new JsonObject { [ModelExtras.Shader] = shader };
        Add("POSITION", c => Flip(c.Position), DimensionType.VEC3, EncodingType.FLOAT);
        Add("NORMAL", c => Flip(c.Normal), DimensionType.VEC3, EncodingType.FLOAT);
        Add("COLOR_0", c => c.Color, DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, normalized: true);
        Add(ModelExtras.Marks, c => c.Marks, DimensionType.VEC4, EncodingType.FLOAT);
        if (_skeleton.Joints.Count > 0)
        {
            Add("JOINTS_0", c => (ulong)c.Joint, DimensionType.VEC4, EncodingType.UNSIGNED_SHORT);
            Add("WEIGHTS_0", _ => Vector4.UnitX, DimensionType.VEC4, EncodingType.FLOAT);
        }
        var indices = _file.CreateAccessor();
        indices.SetIndexData(View(triangles, BufferMode.ELEMENT_ARRAY_BUFFER), 0, triangles.Count, IndexEncodingType.UNSIGNED_INT);
        primitive.SetIndexAccessor(indices);

        int NumberOf(Corner corner)
        {
            // Corners are shared only if all their values are equal, so those that differ just in
            // normal or colour stay apart and edges stay hard. The count before adding is the new
            // corner's index.
            if (numbers.TryAdd(corner, corners.Count)) corners.Add(corner);
            return numbers[corner];
        }

        void Add<T>(string name, Converter<Corner, T> value, DimensionType dimensions, EncodingType encoding,
            bool normalized = false) where T : unmanaged
        {
            var accessor = _file.CreateAccessor();
            accessor.SetVertexData(View(corners.ConvertAll(value), BufferMode.ARRAY_BUFFER), 0, corners.Count,
                new AttributeFormat(dimensions, encoding, normalized));
            primitive.SetVertexAccessor(name, accessor);
        }
    }

    BufferView View<T>(List<T> values, BufferMode mode) where T : unmanaged =>
        _file.UseBufferView(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values)).ToArray(), 0, null, 0, mode);

    /// <summary>
    /// Keys every bone's rotation, and every position that any clip moves, so that no clip leaves a trace in the next one.
    /// </summary>
    void AddClip(Clip clip)
    {
        var animation = _file.CreateAnimation(clip.Name);
        animation.Extras = new JsonObject { [ModelExtras.Loops] = clip.Loops };
        // Rounds up and spreads the steps evenly, so that the last key falls on the clip's end:
        // 0.11 seconds give 4 steps, not 3.3. At least one step avoids a division by zero.
        var steps = Math.Max(1, (int)MathF.Ceiling(clip.Length * KeysPerSecond));
        // A clip of length 0 would give time 0 twice, on which ToDictionary throws; Distinct
        // leaves one key.
        var times = Enumerable.Range(0, steps + 1).Select(step => clip.Length * step / steps).Distinct().ToArray();
        foreach (var bone in _skeleton.Joints.Where(bone => clip.Only == null || _skeleton.IsAtOrBelow(bone, clip.Only)))
        {
            animation.CreateRotationChannel(_nodes[bone.Name], Keys(clip.TurnOf(bone.Name), angles => Flip(Maths.FromEuler(angles))));
            // Looks at all clips, not just this one. Moves are offsets, so the rest position is
            // added before flipping.
            if (_skeleton.Clips.Exists(other => other.Moves.ContainsKey(bone.Name)))
                animation.CreateTranslationChannel(_nodes[bone.Name], Keys(clip.MoveOf(bone.Name), offset => Flip(RestOf(bone) + offset)));
        }

        // A resting bone gets a single key, which holds zero angles or the rest position
        // throughout the clip.
        Dictionary<float, T> Keys<T>(Func<float, Vector3>? curve, Func<Vector3, T> value) =>
            curve == null ? new() { [0] = value(Vector3.Zero) } : times.ToDictionary(time => time, time => value(curve(time)));
    }

    static Vector3 Flip(Vector3 v) => v with { X = -v.X };

    static Quaternion Flip(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);
}
