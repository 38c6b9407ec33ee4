using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The bones of all figures of a frame, three texels each, so that shaders find any number of them.</summary>
static class BoneTexture
{
    const int BonesInRow = 512;

    static Texture s_texture = Create(8);
    static int s_count, s_sentCount, s_frame;

    /// <summary>Room for the frame's bones begins anew.</summary>
    public static void NextFrame()
    {
        s_count = s_sentCount = 0;
        s_frame++;
    }

    /// <summary>Writes the figure's bones, once for all cameras of the frame. Returns the number of the first.</summary>
    public static int Place(SkinnedRenderer figure)
    {
        if (figure.BonesFrame == s_frame) return figure.FirstBone;
        var bones = figure.Bones;
        var first = s_count;
        s_count += bones.Length;
        if (s_count > s_texture.Height * BonesInRow) Grow();
        var texels = MemoryMarshal.Cast<byte, Vector4>(s_texture.Data.AsSpan());
        Write(bones, figure.Mesh!.BindPoses, texels[(first * 3)..]);
        (figure.FirstBone, figure.BonesFrame) = (first, s_frame);
        return first;
    }

    /// <summary>From the mesh's space through the bone to the world: the three columns that matter.</summary>
    internal static void Write(ReadOnlySpan<Transform> bones, ReadOnlySpan<Matrix4x4> bindPoses, Span<Vector4> texels)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            // A destroyed bone leaves its part of the figure at the world's origin, without size.
            var m = bones[i].IsAlive() ? i < bindPoses.Length ? bindPoses[i] * bones[i].World : bones[i].World : default;
            texels[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            texels[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            texels[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
    }

    /// <summary>Before the draws that read them.</summary>
    public static void Send()
    {
        if (s_count == s_sentCount) return;
        var firstRow = s_sentCount / BonesInRow;
        var lastRow = (s_count - 1) / BonesInRow;
        s_texture.Upload(new PixelArea(0, firstRow, s_texture.Width, lastRow - firstRow + 1));
        Globals.Values.SetTexture("_Bones", s_texture);
        s_sentCount = s_count;
    }

    static Texture Create(int rows) => new(BonesInRow * 3, rows, PixelFormat.RgbaFloat) { Name = "bones", Filter = TextureFilter.Point };

    static void Grow()
    {
        var old = s_texture;
        s_texture = Create(Math.Max(old.Height * 2, s_count / BonesInRow + 1));
        old.Data.CopyTo(s_texture.Data, 0);
        old.DestroyNow();
    }
}
