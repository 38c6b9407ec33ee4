using System.Numerics;
using Engine.Drawing.Shaders;

namespace Engine.Drawing.Pipeline;

/// <summary>Draws a texture over a whole target through one pass of a material, which reads it as "_MainTex".</summary>
public static class Blitter
{
    static Mesh? s_triangle;
    static Material? s_copy;

    /// <summary>Without a material the texture is only scaled to the target's size.</summary>
    public static void Blit(Texture source, RenderTexture target, Material? material = null, int pass = 0)
    {
        Graphics.DrawnInto = target;
        Graphics.Gpu.UseTarget(target.ResolvedTarget, target.Area);
        Draw(source, material, pass);
    }

    /// <summary>Draws into the target that is in use.</summary>
    internal static void Draw(Texture source, Material? material, int pass)
    {
        material ??= s_copy ??= new Material(Shader.Require("Screen/Copy"));
        var passes = material.Shader.Passes;
        if ((uint)pass >= (uint)passes.Count)
            throw new ArgumentException($"Shader '{material.Shader.Name}' has no pass {pass}", nameof(pass));
        var geometry = (s_triangle ??= MakeTriangle()).Geometry;
        var program = passes[pass].For(material, null, skinned: false, hasMainTexture: true);
        program.Use(material, null, source, Matrix4x4.Identity, Matrix4x4.Identity, -1);
        Graphics.Gpu.UseState(passes[pass].State with { DepthTest = DepthTest.Always, DepthWrite = false, Cull = Cull.None });
        Graphics.Gpu.Draw(geometry, 0, 3);
    }

    /// <summary>One triangle that covers all of clip space.</summary>
    static Mesh MakeTriangle()
    {
        var mesh = new Mesh
        {
            Name = "blit",
            Positions = [new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)],
            Uv = [new(0, 0), new(0, 2), new(2, 0)],
            Triangles = [0, 1, 2],
        };
        mesh.Upload();
        return mesh;
    }
}
