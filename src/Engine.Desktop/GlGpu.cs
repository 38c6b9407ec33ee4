/*
 * Carries out the engine's drawing commands through OpenGL: textures, geometry, render state,
 * clearing, copying and reading back. A draw takes its surroundings from earlier calls: UseTarget
 * picks the framebuffer and area, UseState the fixed settings, SetTexture the textures, and Draw
 * then issues the triangles of one geometry. The fields remember what is bound, and the Bind
 * methods, Activate and UseState skip calls that would change nothing. So code that changes such a
 * binding or setting directly must put it back or correct the field, or later calls are skipped
 * wrongly.
 */
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Drawing.Shaders;
using SDL;
using Silk.NET.OpenGL;
using Blend = Engine.Drawing.Shaders.Blend;
using GlFormat = Silk.NET.OpenGL.PixelFormat;
using PixelFormat = Engine.Drawing.PixelFormat;
using Uniform = Engine.Drawing.Shaders.Uniform;

namespace Engine.Desktop;

/// <summary>IGpu on OpenGL 3.3 core, in the calling thread's current context. It caches the GL state to skip redundant calls.</summary>
public sealed unsafe partial class GlGpu : IGpu
{
    /// <summary>The last of the texture units that every driver has.</summary>
    const int EditingUnit = 15;

    /// <summary>
    /// The GL objects of one mesh. The vertex array's name also serves as the geometry's id and its
    /// key in _geometries.
    /// </summary>
    sealed class Geometry
    {
        public uint Array, Vertices, Indices;
        /// <summary>
        /// The bytes allocated on the GPU, which may be more than the data last written. Fill
        /// compares against them.
        /// </summary>
        public int VertexBytes, IndexBytes;
        public VertexPart[] Layout = [];
        public bool HasColors;
    }

    readonly GL _gl = GL.GetApi(name => SDL3.SDL_GL_GetProcAddress(name));
    readonly Dictionary<int, Geometry> _geometries = [];
    readonly uint[] _textures = new uint[16];
    /// <summary>
    /// Null means that GL's settings are unknown, and makes the next UseState set all of them.
    /// </summary>
    RenderState? _state;
    /// <summary>
    /// The zeros match a fresh context: nothing bound and unit 0 active. For _copyTarget, 0 means
    /// that it isn't created yet.
    /// </summary>
    int _program, _target, _unit, _copyTarget;
    uint _array;

    public GlGpu()
    {
        Name = _gl.GetStringS(StringName.Renderer);
        Version = "OpenGL " + _gl.GetStringS(StringName.Version);
        GreatestTexture = _gl.GetInteger(GetPName.MaxTextureSize);
        // By default, GL expects each row to begin at a multiple of 4 bytes. With 1, rows follow
        // each other directly, as the length checks in WriteTexture and Read assume: an Alpha8 row
        // of 3 pixels takes 3 bytes, not 4.
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        _gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        // Textures as render targets keep row 0 at the bottom, so triangles wind the same way everywhere.
        _gl.FrontFace(FrontFaceDirection.CW);
        // Stays on, so that Clear affects just the area given to UseTarget; GL's clearing ignores
        // the viewport.
        _gl.Enable(EnableCap.ScissorTest);
    }

    public string Name { get; }
    public string Version { get; }
    public int GreatestTexture { get; }

    public int CreateTexture(int width, int height, PixelFormat format, bool mipmaps)
    {
        var texture = _gl.GenTexture();
        EditTexture(texture);
        var (inner, outer, type) = FormatOf(format);
        // Only reserves the storage. The pixels are undefined until something writes or draws
        // them.
        _gl.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)width, (uint)height, 0, outer, type, null);
        // Without mipmaps, level 0 must be declared the last, or GL may treat the texture as
        // incomplete. 1000 is GL's own default and sets no practical limit.
        Parameter(TextureParameterName.TextureMaxLevel, mipmaps ? 1000 : 0);
        // The single channel is stored as red. The swizzle makes shaders read white with that
        // value as alpha: a byte of 255 gives (1, 1, 1, 1), and 0 gives (1, 1, 1, 0).
        if (format == PixelFormat.Alpha8)
        {
            Parameter(TextureParameterName.TextureSwizzleR, (int)GLEnum.One);
            Parameter(TextureParameterName.TextureSwizzleG, (int)GLEnum.One);
            Parameter(TextureParameterName.TextureSwizzleB, (int)GLEnum.One);
            Parameter(TextureParameterName.TextureSwizzleA, (int)GLEnum.Red);
        }
        SetSampling((int)texture, TextureFilter.Linear, TextureWrap.Clamp, mipmaps, 0);
        return (int)texture;
    }

    public void WriteTexture(int texture, in PixelArea area, PixelFormat format, ReadOnlySpan<byte> pixels)
    {
        // GL reads as many bytes as the area needs, whatever the span's length, so a short span
        // must be stopped here. Surplus bytes are ignored.
        if (pixels.Length < area.Width * area.Height * format.Size())
            throw new ArgumentException("Fewer pixels than the area has.", nameof(pixels));
        EditTexture((uint)texture);
        var (_, outer, type) = FormatOf(format);
        _gl.TexSubImage2D(TextureTarget.Texture2D, 0, area.X, area.Y, (uint)area.Width, (uint)area.Height, outer, type, pixels);
    }

    /// <summary>
    /// Computes the smaller levels from level 0, so it has to be called again after level 0
    /// changes.
    /// </summary>
    public void MakeMipmaps(int texture)
    {
        EditTexture((uint)texture);
        _gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    public void SetSampling(int texture, TextureFilter filter, TextureWrap wrap, bool mipmaps, float mipmapBias)
    {
        EditTexture((uint)texture);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, mipmapBias);
        var isSharp = filter == TextureFilter.Point;
        var enlarged = isSharp ? GLEnum.Nearest : GLEnum.Linear;
        // Point filtering wins over mipmaps: such a texture is read from level 0 even if it has
        // smaller levels.
        var reduced = mipmaps && !isSharp ? GLEnum.LinearMipmapLinear : enlarged;
        Parameter(TextureParameterName.TextureMagFilter, (int)enlarged);
        Parameter(TextureParameterName.TextureMinFilter, (int)reduced);
        Parameter(TextureParameterName.TextureWrapS, (int)(wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge));
        Parameter(TextureParameterName.TextureWrapT, (int)(wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge));
    }

    public void DeleteTexture(int texture)
    {
        // GL unbinds a deleted texture and may give its name to a new one. If the cache still held
        // the name, BindTexture would skip binding the new texture.
        for (var unit = 0; unit < _textures.Length; unit++)
            if (_textures[unit] == texture) _textures[unit] = 0;
        _gl.DeleteTexture((uint)texture);
    }

    public void UseTarget(int target, in PixelArea viewport)
    {
        BindTarget(target);
        _gl.Viewport(viewport.X, viewport.Y, (uint)viewport.Width, (uint)viewport.Height);
        _gl.Scissor(viewport.X, viewport.Y, (uint)viewport.Width, (uint)viewport.Height);
    }

    public void Clear(Color? color, bool depth)
    {
        ClearBufferMask mask = 0;
        if (color is { } c)
        {
            _gl.ClearColor(c.R, c.G, c.B, c.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            // Clearing obeys the depth mask.
            _gl.DepthMask(true);
            // The mask was changed behind the cached state's back, so the next UseState must set
            // everything again.
            _state = null;
            mask |= ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        }
        if (mask != 0) _gl.Clear(mask);
    }

    /// <summary>
    /// Reads from a framebuffer, as GL's copy does; source 0 is the window. The bound target is not
    /// restored, so UseTarget must be called before drawing goes on.
    /// </summary>
    public void CopyTexture(int source, in PixelArea area, int texture, int x, int y)
    {
        if (source == 0) BindTarget(0);
        else
        {
            // One framebuffer is kept for all copies, and each copy attaches its own source to it.
            if (_copyTarget == 0) _copyTarget = (int)_gl.GenFramebuffer();
            BindTarget(_copyTarget);
            _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D,
                (uint)source, 0);
        }
        EditTexture((uint)texture);
        _gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, x, y, area.X, area.Y, (uint)area.Width, (uint)area.Height);
    }

    /// <summary>
    /// Leaves the target bound, like CopyTexture, but doesn't touch viewport or scissor.
    /// </summary>
    public void Read(int target, in PixelArea area, PixelFormat format, Span<byte> pixels)
    {
        if (pixels.Length < area.Width * area.Height * format.Size())
            throw new ArgumentException("No room for all pixels.", nameof(pixels));
        BindTarget(target);
        var (_, outer, type) = FormatOf(format);
        _gl.ReadPixels(area.X, area.Y, (uint)area.Width, (uint)area.Height, outer, type, pixels);
    }

    public int CreateGeometry()
    {
        var geometry = new Geometry { Array = _gl.GenVertexArray(), Vertices = _gl.GenBuffer(), Indices = _gl.GenBuffer() };
        _geometries.Add((int)geometry.Array, geometry);
        return (int)geometry.Array;
    }

    /// <summary>
    /// Replaces the whole content of both buffers. The attributes are set up again only if the
    /// layout differs from the last one.
    /// </summary>
    public void WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices,
        bool changesOften)
    {
        var g = _geometries[geometry];
        // Must come before the index buffer is bound, because the vertex array stores that
        // binding. Otherwise another mesh's array would receive these indices.
        BindArray(g.Array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, g.Vertices);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, g.Indices);
        var usage = changesOften ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw;
        Fill(BufferTargetARB.ArrayBuffer, vertices, ref g.VertexBytes, usage);
        Fill(BufferTargetARB.ElementArrayBuffer, MemoryMarshal.AsBytes(indices), ref g.IndexBytes, usage);
        if (layout.SequenceEqual(g.Layout)) return;
        // The new layout may lack some of the old slots, and a slot left on would go on reading
        // the buffer by the old layout.
        foreach (var part in g.Layout) _gl.DisableVertexAttribArray((uint)part.Slot);
        g.Layout = layout.ToArray();
        g.HasColors = false;
        foreach (var part in layout)
        {
            g.HasColors |= part.Slot == VertexSlot.Color;
            // Normalized bytes reach the shader as 0 to 1, so 255 becomes 1. Shorts keep their
            // value: 300 arrives as 300.0.
            var (type, normalized) = part.Number switch
            {
                VertexNumber.NormalByte => (VertexAttribPointerType.UnsignedByte, true),
                VertexNumber.Short => (VertexAttribPointerType.UnsignedShort, false),
                _ => (VertexAttribPointerType.Float, false),
            };
            _gl.EnableVertexAttribArray((uint)part.Slot);
            // Also records the buffer now bound as ArrayBuffer as the attribute's source. The
            // offset is in bytes, passed as a pointer because GL's signature wants one.
            _gl.VertexAttribPointer((uint)part.Slot, part.Count, type, normalized, (uint)part.Stride, (void*)part.Offset);
        }
    }

    /// <summary>
    /// Overwrites part of the vertices from a byte offset. The range must lie within the storage
    /// that WriteGeometry allocated. The vertex array needn't be bound, since it doesn't hold the
    /// ArrayBuffer binding.
    /// </summary>
    public void WriteVertices(int geometry, int offset, ReadOnlySpan<byte> vertices)
    {
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _geometries[geometry].Vertices);
        _gl.BufferSubData(BufferTargetARB.ArrayBuffer, offset, vertices);
    }

    public void DeleteGeometry(int geometry)
    {
        if (!_geometries.Remove(geometry, out var g)) return;
        // As with textures, the name may be reused, so the cache must let go of it.
        if (_array == g.Array) BindArray(0);
        _gl.DeleteVertexArray(g.Array);
        _gl.DeleteBuffer(g.Vertices);
        _gl.DeleteBuffer(g.Indices);
    }

    /// <summary>
    /// Sets just the groups that differ from the last state, or all of them when that is unknown.
    /// </summary>
    public void UseState(in RenderState state)
    {
        if (_state == state) return;
        var all = _state == null;
        var old = _state.GetValueOrDefault();
        _state = state;
        if (all || old.Blend != state.Blend) SetBlend(state.Blend);
        if (all || old.DepthTest != state.DepthTest || old.DepthWrite != state.DepthWrite)
        {
            // GL writes no depth while the depth test is off. A state that writes without testing
            // therefore keeps the test on, with a function that always passes.
            Switch(EnableCap.DepthTest, state.DepthTest != DepthTest.Always || state.DepthWrite);
            _gl.DepthFunc(state.DepthTest == DepthTest.Always ? DepthFunction.Always : DepthFunction.Lequal);
            _gl.DepthMask(state.DepthWrite);
        }
        if (all || old.Stencil != state.Stencil) SetStencil(state.Stencil);
        if (all || old.Cull != state.Cull)
        {
            Switch(EnableCap.CullFace, state.Cull != Cull.None);
            _gl.CullFace(state.Cull == Cull.Front ? TriangleFace.Front : TriangleFace.Back);
        }
    }

    public void SetTexture(in Uniform uniform, int texture) => BindTexture(uniform.Unit, (uint)texture);

    public void Draw(int geometry, int firstIndex, int indexCount)
    {
        var g = _geometries[geometry];
        BindArray(g.Array);
        // A mesh without vertex colours is white.
        if (!g.HasColors) _gl.VertexAttrib4((uint)VertexSlot.Color, 1, 1, 1, 1);
        // GL wants a byte offset into the index buffer: index 6 starts at byte 24.
        _gl.DrawElements(PrimitiveType.Triangles, (uint)indexCount, DrawElementsType.UnsignedInt, (void*)(firstIndex * sizeof(int)));
    }

    /// <summary>The context and its resources are freed with the window, not here.</summary>
    public void Dispose() => _gl.Dispose();

    /// <summary>
    /// Keeps the buffer's size while the data fits. Orphaning the old storage first avoids waiting for draws that still read it.
    /// </summary>
    void Fill(BufferTargetARB buffer, ReadOnlySpan<byte> data, ref int size, BufferUsageARB usage)
    {
        // Static data gets exactly its size. Changing data gets half as much again when it
        // outgrows the buffer: 100 bytes allocate 150, a later 140 still fit, and 160 allocate
        // 240.
        if (usage == BufferUsageARB.StaticDraw || data.Length > size)
            size = usage == BufferUsageARB.StaticDraw ? data.Length : data.Length * 3 / 2;
        _gl.BufferData(buffer, (nuint)size, null, usage);
        _gl.BufferSubData(buffer, 0, data);
    }

    void SetBlend(Blend blend)
    {
        Switch(EnableCap.Blend, blend != Blend.None);
        // The separate alpha factors keep a render texture's alpha correct, so that it can be blended in turn.
        switch (blend)
        {
            // For example, a source alpha of 0.5 over an opaque target gives 0.5 + 1 * 0.5 = 1.
            // With SrcAlpha as the alpha factor too, it would drop to 0.75. Add and Multiply leave
            // the target's alpha as it is.
            case Blend.Alpha: _gl.BlendFuncSeparate(GLEnum.SrcAlpha, GLEnum.OneMinusSrcAlpha, GLEnum.One, GLEnum.OneMinusSrcAlpha); break;
            case Blend.Premultiplied: _gl.BlendFunc(GLEnum.One, GLEnum.OneMinusSrcAlpha); break;
            case Blend.Add: _gl.BlendFuncSeparate(GLEnum.SrcAlpha, GLEnum.One, GLEnum.Zero, GLEnum.One); break;
            case Blend.Multiply: _gl.BlendFuncSeparate(GLEnum.DstColor, GLEnum.Zero, GLEnum.Zero, GLEnum.One); break;
        }
    }

    void SetStencil(Stencil stencil)
    {
        Switch(EnableCap.StencilTest, stencil != default);
        var test = stencil.Test switch
        {
            StencilTest.Equal => StencilFunction.Equal,
            StencilTest.Unequal => StencilFunction.Notequal,
            _ => StencilFunction.Always,
        };
        var change = stencil.Change switch
        {
            StencilChange.Replace => StencilOp.Replace,
            StencilChange.Increment => StencilOp.Incr,
            _ => StencilOp.Keep,
        };
        _gl.StencilFunc(test, stencil.Reference, 0xff);
        // The value changes only where a pixel passes both the stencil and the depth test. Incr
        // stops at the greatest value instead of wrapping to 0.
        _gl.StencilOp(StencilOp.Keep, StencilOp.Keep, change);
    }

    void Switch(EnableCap what, bool on)
    {
        if (on) _gl.Enable(what);
        else _gl.Disable(what);
    }

    void BindTarget(int target)
    {
        if (_target == target) return;
        _target = target;
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, (uint)target);
    }

    void BindTexture(int unit, uint texture)
    {
        // Returns without activating the unit, so a caller that needs it active must see to that
        // itself.
        if (_textures[unit] == texture) return;
        _textures[unit] = texture;
        Activate(unit);
        _gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    /// <summary>
    /// Binds a texture for editing: GL's texture calls affect the one on the active unit. That must be a unit which no shader uses, because
    /// a texture may be uploaded while a draw's other textures are bound already.
    /// </summary>
    void EditTexture(uint texture)
    {
        // Needed even if the texture is bound here already, because BindTexture then returns early
        // and another unit could still be active.
        Activate(EditingUnit);
        BindTexture(EditingUnit, texture);
    }

    void Activate(int unit)
    {
        if (_unit == unit) return;
        _unit = unit;
        _gl.ActiveTexture(TextureUnit.Texture0 + unit);
    }

    /// <summary>
    /// Index buffer and attribute settings belong to the bound array, so it must be the right one
    /// before either changes.
    /// </summary>
    void BindArray(uint array)
    {
        if (_array == array) return;
        _array = array;
        _gl.BindVertexArray(array);
    }

    void Parameter(TextureParameterName name, int value) => _gl.TexParameter(TextureTarget.Texture2D, name, value);

    /// <summary>
    /// Inner is how the GPU stores the pixels; Outer and Type describe them in the caller's memory.
    /// Formats without a case of their own count as 8-bit RGBA.
    /// </summary>
    static (InternalFormat Inner, GlFormat Outer, PixelType Type) FormatOf(PixelFormat format) => format switch
    {
        PixelFormat.Alpha8 => (InternalFormat.R8, GlFormat.Red, PixelType.UnsignedByte),
        PixelFormat.Depth => (InternalFormat.Depth24Stencil8, GlFormat.DepthStencil, PixelType.UnsignedInt248),
        PixelFormat.RgbaFloat => (InternalFormat.Rgba32f, GlFormat.Rgba, PixelType.Float),
        _ => (InternalFormat.Rgba8, GlFormat.Rgba, PixelType.UnsignedByte),
    };
}
