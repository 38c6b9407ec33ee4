using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Objects;

namespace Engine.Drawing.Skinning;

/// <summary>
/// A texture with the bone matrices of all skinned meshes in this frame, three texels each. Unlike uniforms, it holds any number.
/// </summary>
static class BoneTexture
{
    const int BonesInRow = 512;

    static Texture s_texture = Create(8);
    static int s_count, s_sentCount, s_frame;

    /// <summary>Empties the texture for a new frame.</summary>
    public static void NextFrame()
    {
        s_count = 0;
        s_sentCount = 0;
        s_frame++;
    }

    /// <summary>Writes a renderer's bone matrices, once a frame for all cameras, and returns the index of the first.</summary>
    public static int Place(SkinnedRenderer figure)
    {
        if (figure.BonesFrame == s_frame) return figure.FirstBone;
        var bones = figure.Bones;
        var first = s_count;
        s_count += bones.Length;
        if (s_count > s_texture.Height * BonesInRow) Grow();
        var texels = MemoryMarshal.Cast<byte, Vector4>(s_texture.Data.AsSpan());
        Write(bones, figure.Mesh!.BindPoses, texels[(first * 3)..]);
        figure.FirstBone = first;
        figure.BonesFrame = s_frame;
        return first;
    }

    /// <summary>Writes each bone's mesh-to-world matrix as its first three columns; the fourth is constant.</summary>
    internal static void Write(ReadOnlySpan<Transform> bones, ReadOnlySpan<Matrix4x4> bindPoses, Span<Vector4> texels)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            // The vertices of a destroyed bone collapse at the world's origin.
            Matrix4x4 m = default;
            if (bones[i].IsAlive()) m = i < bindPoses.Length ? bindPoses[i] * bones[i].World : bones[i].World;
            texels[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            texels[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            texels[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
    }

    /// <summary>Uploads the matrices. Must run before the draws that read them.</summary>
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
