/*
 * Compares moving bones through Transform objects with the same maths on flat arrays. Run builds
 * 100 trees of bones and notes each parent's index for the plain version. Ours and Theirs share
 * the frame counter, which turns the bones further on each call, and write to the same texels.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Engine;
using Engine.Drawing.Skinning;
using Engine.Objects;

namespace Benchmarks.Drawn;

/// <summary>
/// Rotates every bone of 100 figures with 30 bones each and writes the skinning matrices, against the same arithmetic on plain arrays.
/// </summary>
static class BonesBenchmark
{
    const int Figures = 100, Bones = 30;

    public static void Run()
    {
        Host.Start(new HostOptions());
        var bones = new Transform[Figures * Bones];
        // Each figure is a binary tree in which bone k hangs on k - 1 - k / 2: bones 1 and 2 on 0,
        // bones 3 and 4 on 1. Bone 30 is the next figure's root.
        for (var i = 0; i < bones.Length; i++)
            bones[i] = new SceneObject("bone", i % Bones == 0 ? null : bones[i - 1 - i % Bones / 2]).Transform;
        var parents = Array.ConvertAll(bones, b => b.Parent is null ? -1 : Array.IndexOf(bones, b.Parent));
        var bindPoses = new Matrix4x4[Bones];
        Array.Fill(bindPoses, Matrix4x4.CreateTranslation(0, -1, 0));
        var texels = new Vector4[bones.Length * 3];
        var worlds = new Matrix4x4[bones.Length];
        var frame = 0;
        Ratio.Print($"skin {Figures} figures of {Bones} bones, against the bare arithmetic", Ours, Theirs);
        Host.Stop();

        Quaternion Turn(int bone) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, (frame + bone) * 0.01f);

        void Ours()
        {
            frame++;
            for (var i = 0; i < bones.Length; i++) bones[i].LocalRotation = Turn(i);
            for (var i = 0; i < bones.Length; i += Bones) BoneTexture.Write(bones.AsSpan(i, Bones), bindPoses, texels.AsSpan(i * 3));
        }

        void Theirs()
        {
            frame++;
            for (var i = 0; i < worlds.Length; i++)
            {
                worlds[i] = Maths.Compose(Vector3.Zero, Turn(i), Vector3.One);
                // Parents stand before their children in the array, so the parent's world matrix
                // is already this frame's.
                if (parents[i] >= 0) worlds[i] *= worlds[parents[i]];
                var m = bindPoses[i % Bones] * worlds[i];
                // Stores three columns; the fourth of an affine matrix is 0, 0, 0, 1 and can be
                // left out.
                texels[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
                texels[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
                texels[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
            }
        }
    }
}
