using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Drawing;

/// <summary>Takes what renderers draw for a camera, in its final order, and draws neighbours of one look in one go.</summary>
public sealed class Painter
{
    struct Command
    {
        public Look Look;
        public int First, Count;            // indices
        public Mesh? Mesh;                  // null: of the batch
        public Matrix4x4 World;
        public int FirstBone;               // -1: no bones
    }

    static readonly int[] s_quad = [0, 1, 2, 2, 3, 0];

    Command[] _commands = new Command[64];
    Vertex[] _vertices = new Vertex[4096];
    int[] _indices = new int[6144];
    int _commandCount, _vertexCount, _indexCount;
    int _batch;
    IGpu? _home;

    /// <summary>The camera that it draws for.</summary>
    public Camera Camera { get; internal set; } = null!;

    /// <summary>
    /// Room for triangles whose corners the caller fills in; their indices count from the first of these vertices.
    /// The span is good until the next call.
    /// </summary>
    public Span<Vertex> Triangles(in Look look, int vertexCount, ReadOnlySpan<int> indices)
    {
        var first = _vertexCount;
        _vertexCount += vertexCount;
        if (_vertexCount > _vertices.Length) Array.Resize(ref _vertices, Math.Max(_vertexCount, _vertices.Length * 2));
        if (_indexCount + indices.Length > _indices.Length) Array.Resize(ref _indices, Math.Max(_indexCount + indices.Length, _indices.Length * 2));
        var target = _indices.AsSpan(_indexCount, indices.Length);
        for (var i = 0; i < indices.Length; i++) target[i] = indices[i] + first;
        ref var last = ref _commandCount > 0 ? ref _commands[_commandCount - 1] : ref Add();
        if (last.Mesh is not null || last.Look != look)
        {
            if (last.Count > 0 || last.Mesh is not null) last = ref Add();
            last.Look = look;
            last.First = _indexCount;
        }
        last.Count += indices.Length;
        _indexCount += indices.Length;
        return _vertices.AsSpan(first, vertexCount);
    }

    /// <summary>Room for the four corners of a quad: lower left, upper left, upper right, lower right.</summary>
    public Span<Vertex> Quad(in Look look) => Triangles(look, 4, s_quad);

    /// <summary>A part of a mesh, as placed by the matrix or, from the first of them on, by bones.</summary>
    public void DrawMesh(Mesh mesh, int part, in Look look, in Matrix4x4 world, int firstBone = -1)
    {
        ref var command = ref Add();
        (command.Look, command.Mesh, command.World, command.FirstBone) = (look, mesh, world, firstBone);
        (command.First, command.Count) = mesh.PartRange(part);
    }

    ref Command Add()
    {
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
        if (_indexCount > 0) gpu.WriteGeometry(_batch, Vertex.Layout, MemoryMarshal.AsBytes(_vertices.AsSpan(0, _vertexCount)), _indices.AsSpan(0, _indexCount), true);
        try
        {
            foreach (ref readonly var command in _commands.AsSpan(0, _commandCount)) Draw(gpu, command, viewProjection);
        }
        finally
        {
            Array.Clear(_commands, 0, _commandCount);           // lets go of materials and meshes
            _commandCount = _vertexCount = _indexCount = 0;
        }
    }

    void Draw(IGpu gpu, in Command command, in Matrix4x4 viewProjection)
    {
        var look = command.Look;
        var geometry = command.Mesh?.Geometry ?? _batch;
        foreach (var pass in look.Material.Shader.Passes)
        {
            var state = look.Material.State ?? pass.State;
            // A mirrored object shows its triangles from the other side.
            if (state.Cull != Cull.None && command.World.GetDeterminant() < 0) state = state with { Cull = state.Cull == Cull.Back ? Cull.Front : Cull.Back };
            pass.For(look.Material, look.Values, command.FirstBone >= 0).Use(look.Material, look.Values, look.Texture, command.World, viewProjection, command.FirstBone);
            gpu.UseState(state);
            gpu.Draw(geometry, command.First, command.Count);
        }
    }
}
