/*
 * Creates, copies and deletes the framebuffers that drawing goes to, addressed by their GL names
 * as plain ints. Both create methods follow the same path: remember the bound target, bind a new
 * one, attach storage, then let Checked test it and bind the earlier one again. _buffers records
 * what each framebuffer must free on deletion. Binding goes through BindTarget, whose cached
 * _target has to stay in step with GL.
 */
using Engine.Drawing;
using Silk.NET.OpenGL;
using PixelFormat = Engine.Drawing.PixelFormat;

namespace Engine.Desktop;

// Framebuffers. All have the window's format for depth and stencil, so that depth can be copied between any two.
public sealed partial class GlGpu
{
    /// <summary>The renderbuffers that each framebuffer owns; 0 where it has none.</summary>
    readonly Dictionary<int, (uint Color, uint Depth)> _buffers = [];

    /// <summary>
    /// Draws into an existing texture. A colour texture gets a depth renderbuffer beside it, while
    /// a depth texture is itself the depth attachment and gets no colour.
    /// </summary>
    public int CreateTarget(int texture, int width, int height, PixelFormat format)
    {
        var before = _target;
        var target = NewTarget();
        var isDepth = format == PixelFormat.Depth;
        var attachment = isDepth ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.ColorAttachment0;
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, (uint)texture, 0);
        // With no colour attachment, GL 3.3 finds the framebuffer incomplete unless its colour
        // buffers are off. The setting belongs to the framebuffer, so once is enough.
        if (isDepth)
        {
            _gl.DrawBuffer(DrawBufferMode.None);
            _gl.ReadBuffer(ReadBufferMode.None);
        }
        _buffers[target] = (0, isDepth ? 0 : AttachBuffer(PixelFormat.Depth, width, height, 0));
        return Checked(target, before);
    }

    public int CreateSampledTarget(int width, int height, PixelFormat format, int samples)
    {
        var before = _target;
        var target = NewTarget();
        // GL refuses more samples than the driver's limit: 16 asked where 8 is the limit gives 8.
        samples = Math.Min(samples, _gl.GetInteger((GetPName)GLEnum.MaxSamples));
        _buffers[target] = (AttachBuffer(format, width, height, samples), AttachBuffer(PixelFormat.Depth, width, height, samples));
        return Checked(target, before);
    }

    public void CopyTarget(int source, in PixelArea from, int target, in PixelArea to, bool depth)
    {
        // Blitting obeys the scissor, so UseTarget must set it to the destination area first.
        UseTarget(target, to);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, (uint)source);
        _gl.BlitFramebuffer(from.X, from.Y, from.X + from.Width, from.Y + from.Height, to.X, to.Y, to.X + to.Width, to.Y + to.Height,
            depth ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Nearest);
        // BindTarget binds drawing and reading together and _target stands for both, so the read
        // side must return to the target too.
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, (uint)target);
    }

    public void DeleteTarget(int target)
    {
        if (!_buffers.Remove(target, out var buffers)) return;
        // GL falls back to framebuffer 0 when the bound one is deleted. Binding 0 first keeps
        // _target true.
        if (_target == target) BindTarget(0);
        _gl.DeleteFramebuffer((uint)target);
        // GL ignores the name 0, so an absent buffer needs no test.
        _gl.DeleteRenderbuffer(buffers.Color);
        _gl.DeleteRenderbuffer(buffers.Depth);
    }

    int NewTarget()
    {
        var target = (int)_gl.GenFramebuffer();
        BindTarget(target);
        return target;
    }

    /// <summary>
    /// Attaches to whichever framebuffer is bound, so NewTarget must come first. 0 samples gives
    /// ordinary storage without multisampling.
    /// </summary>
    uint AttachBuffer(PixelFormat format, int width, int height, int samples)
    {
        var buffer = _gl.GenRenderbuffer();
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        _gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, FormatOf(format).Inner,
            (uint)width, (uint)height);
        var attachment = format == PixelFormat.Depth
            ? FramebufferAttachment.DepthStencilAttachment
            : FramebufferAttachment.ColorAttachment0;
        _gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    /// <summary>
    /// Binds the earlier target again: a texture gets its framebuffer at its first use, which may be in the middle of a camera's draws.
    /// </summary>
    int Checked(int target, int before)
    {
        var status = _gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        BindTarget(before);
        return status == GLEnum.FramebufferComplete
            ? target
            : throw new InvalidOperationException($"The GPU can't draw into this texture: {status}");
    }
}
