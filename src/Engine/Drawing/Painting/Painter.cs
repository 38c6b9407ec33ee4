using System.Numerics;
using Engine.Drawing.Pipeline;
using Engine.Drawing.Shaders;
using Engine.Drawing.Skinning;

namespace Engine.Drawing.Painting;

/// <summary>Collects a camera's draws in their final order, and batches consecutive triangles that have the same Look.</summary>
public sealed class Painter
{
    struct Command
    {
        public Look Look;
        public int First, Count;            // a range of indices
        public Mesh? Mesh;
        public int Geometry;                // used without a mesh; 0 is this frame's own triangles
        public Matrix4x4 World;
        public int FirstBone;               // -1: no bones
        public int Layer;
    }

    static readonly int[] s_quad = [0, 1, 2, 2, 3, 0];

    readonly TriangleBuffer _triangles = new();
    Command[] _commands = new Command[64];
    int _commandCount;
    bool _isBatchOpen;                      // whether the last command can take more triangles
    int _batch;
    IGpu? _home;
    Matrix4x4 _viewProjection;

    /// <summary>The camera that is being drawn.</summary>
    public Camera Camera { get; internal set; } = null!;

    /// <summary>The object layer of the drawable that is painting.</summary>
    internal int Layer { get; set; }

    /// <summary>The index after the last opaque draw.</summary>
    internal int OpaqueEnd
    {
        get
        {
            var end = _commandCount;
            while (end > 0 && _commands[end - 1].Look.Material.Queue > QueueRange.LastOpaque) end--;
            return end;
        }
    }

    /// <summary>
    /// Adds triangles and returns their vertices for the caller to fill, valid until the next call. The indices count from the first of
    /// these vertices.
    /// </summary>
    public Span<Vertex> Triangles(in Look look, int vertexCount, ReadOnlySpan<int> indices)
    {
        if (!_isBatchOpen || _commands[_commandCount - 1].Look != look || _commands[_commandCount - 1].Layer != Layer)
        {
            ref var command = ref Add();
            command.Look = look;
            command.First = _triangles.IndexCount;
            _isBatchOpen = true;
        }
        _commands[_commandCount - 1].Count += indices.Length;
        return _triangles.Add(vertexCount, indices);
    }

    /// <summary>Adds a quad and returns its corners to fill: lower left, upper left, upper right, lower right.</summary>
    public Span<Vertex> Quad(in Look look) => Triangles(look, 4, s_quad);

    /// <summary>
    /// Draws one part of a mesh, placed by the world matrix or, if firstBone isn't negative, skinned by BoneTexture from that bone on.
    /// </summary>
    public void DrawMesh(Mesh mesh, int part, in Look look, in Matrix4x4 world, int firstBone = -1)
    {
        ref var command = ref Add();
        command.Look = look;
        command.Mesh = mesh;
        command.World = world;
        command.FirstBone = firstBone;
        (command.First, command.Count) = mesh.PartRange(part);
    }

    /// <summary>Draws world-space triangles that the caller keeps on the GPU.</summary>
    internal void DrawGeometry(int geometry, in Look look, int firstIndex, int indexCount)
    {
        ref var command = ref Add();
        command.Look = look;
        command.Geometry = geometry;
        command.First = firstIndex;
        command.Count = indexCount;
    }

    ref Command Add()
    {
        _isBatchOpen = false;
        if (_commandCount == _commands.Length) Array.Resize(ref _commands, _commandCount * 2);
        ref var command = ref _commands[_commandCount++];
        command = new Command { World = Matrix4x4.Identity, FirstBone = -1, Layer = Layer };
        return ref command;
    }

    /// <summary>Ends the recording, and sends bones and batched triangles to the GPU.</summary>
    internal void Finish(in Matrix4x4 viewProjection)
    {
        var gpu = Graphics.Gpu;
        if (_home != gpu)
        {
            _batch = gpu.CreateGeometry();
            _home = gpu;
        }
        _viewProjection = viewProjection;
        BoneTexture.Send();
        if (_triangles.IndexCount > 0) _triangles.Upload(_batch);
    }

    /// <summary>
    /// Issues those recorded draws of a range that the filter chooses. It can be called many times between Finish and Clear.
    /// </summary>
    internal void Draw(in DrawFilter filter, Range range)
    {
        foreach (ref readonly var command in _commands.AsSpan(0, _commandCount)[range])
        {
            var material = command.Look.Material;
            if ((filter.Layers & 1 << command.Layer) == 0 || !filter.Queues.Contains(material.Queue)) continue;
            foreach (var pass in material.Shader.Passes)
            {
                if (pass.Name != filter.PassName) continue;
                if (filter.Replacement is { } replacement)
                {
                    Draw(command, replacement, replacement.Shader.Passes[0]);
                    break;
                }
                Draw(command, material, pass);
            }
        }
    }

    /// <summary>Drops the recorded draws, and with them the references to materials and meshes.</summary>
    internal void Clear()
    {
        Array.Clear(_commands, 0, _commandCount);
        _commandCount = 0;
        _isBatchOpen = false;
        _triangles.Clear();
    }

    void Draw(in Command command, Material material, ShaderPass pass)
    {
        var look = command.Look;
        var geometry = command.Mesh?.Geometry ?? (command.Geometry != 0 ? command.Geometry : _batch);
        var state = pass.Name == null ? material.State ?? pass.State : pass.State;
        // A mirrored object shows its triangles from the other side.
        if (state.Cull != Cull.None && command.World.GetDeterminant() < 0)
            state = state with { Cull = state.Cull == Cull.Back ? Cull.Front : Cull.Back };
        pass.For(material, look.Values, command.FirstBone >= 0, look.Texture is not null)
            .Use(material, look.Values, look.Texture, command.World, _viewProjection, command.FirstBone);
        _home!.UseState(state);
        _home.Draw(geometry, command.First, command.Count);
        Graphics.Counts = new DrawCounts(Graphics.Counts.Draws + 1, Graphics.Counts.Triangles + command.Count / 3);
    }
}
