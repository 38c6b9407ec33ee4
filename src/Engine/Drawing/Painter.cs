using System.Numerics;

namespace Engine.Drawing;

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
    }

    static readonly int[] s_quad = [0, 1, 2, 2, 3, 0];

    readonly TriangleBuffer _triangles = new();
    Command[] _commands = new Command[64];
    int _commandCount;
    bool _isBatchOpen;                      // whether the last command can take more triangles
    int _batch;
    IGpu? _home;

    /// <summary>The camera that is being drawn.</summary>
    public Camera Camera { get; internal set; } = null!;

    /// <summary>
    /// Adds triangles and returns their vertices for the caller to fill, valid until the next call. The indices count from the first of
    /// these vertices.
    /// </summary>
    public Span<Vertex> Triangles(in Look look, int vertexCount, ReadOnlySpan<int> indices)
    {
        if (!_isBatchOpen || _commands[_commandCount - 1].Look != look)
        {
            ref var command = ref Add();
            (command.Look, command.First, _isBatchOpen) = (look, _triangles.IndexCount, true);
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
        (command.Look, command.Mesh, command.World, command.FirstBone) = (look, mesh, world, firstBone);
        (command.First, command.Count) = mesh.PartRange(part);
    }

    /// <summary>Draws world-space triangles that the caller keeps on the GPU.</summary>
    internal void DrawGeometry(int geometry, in Look look, int firstIndex, int indexCount)
    {
        ref var command = ref Add();
        (command.Look, command.Geometry, command.First, command.Count) = (look, geometry, firstIndex, indexCount);
    }

    ref Command Add()
    {
        _isBatchOpen = false;
        if (_commandCount == _commands.Length) Array.Resize(ref _commands, _commandCount * 2);
        ref var command = ref _commands[_commandCount++];
        command = new Command { World = Matrix4x4.Identity, FirstBone = -1 };
        return ref command;
    }

    internal void Finish(in Matrix4x4 viewProjection)
    {
        var gpu = Graphics.Gpu;
        if (_home != gpu) (_home, _batch) = (gpu, gpu.CreateGeometry());
        BoneTexture.Send();
        if (_triangles.IndexCount > 0) _triangles.Upload(_batch);
        try
        {
            foreach (ref readonly var command in _commands.AsSpan(0, _commandCount)) Draw(gpu, command, viewProjection);
        }
        finally
        {
            Array.Clear(_commands, 0, _commandCount);           // releases materials and meshes
            (_commandCount, _isBatchOpen) = (0, false);
            _triangles.Clear();
        }
    }

    void Draw(IGpu gpu, in Command command, in Matrix4x4 viewProjection)
    {
        var look = command.Look;
        var geometry = command.Mesh?.Geometry ?? (command.Geometry != 0 ? command.Geometry : _batch);
        foreach (var pass in look.Material.Shader.Passes)
        {
            var state = look.Material.State ?? pass.State;
            // A mirroring transform reverses the winding.
            if (state.Cull != Cull.None && command.World.GetDeterminant() < 0) state = state with { Cull = state.Cull == Cull.Back ? Cull.Front : Cull.Back };
            pass.For(look.Material, look.Values, command.FirstBone >= 0).Use(look.Material, look.Values, look.Texture, command.World, viewProjection, command.FirstBone);
            gpu.UseState(state);
            gpu.Draw(geometry, command.First, command.Count);
        }
    }
}
