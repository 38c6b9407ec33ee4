/*
 * Checks that downloaded shaders work on clients that know less than today's, that their errors
 * name the right line, and that GPU programs are reused without being shared. Compile takes a
 * shader the way of a download: ShaderMaker turns the source into bytes, Shader.Read reads them as
 * text, and Warm makes any compile error appear at once.
 */
using System.Reflection;
using System.Text;
using Engine;
using Engine.Drawing;
using Packer.Making;
using Xunit;

namespace Visual.Tests;

public sealed class DownloadedShaderTests : Drawn
{
    /// <summary>What downloaded shaders may expect of a client. Those that were published long ago have no more, so add nothing.</summary>
    const string OfEachClient = """
        uniform mat4 _World, _ViewProjection;
        uniform vec4 _CameraPosition, _Time, _LightDirection, _LightColor, _FillDirection, _FillColor, _AmbientColor, _FogColor, _FogRange;
        #ifdef VERTEX
        layout(location = 0) in vec3 Position;
        layout(location = 1) in vec3 Normal;
        layout(location = 2) in vec4 Tangent;
        layout(location = 3) in vec4 Color;
        layout(location = 4) in vec2 Uv;
        layout(location = 5) in vec2 Uv1;
        layout(location = 6) in vec2 Uv2;
        layout(location = 7) in vec2 Uv3;
        layout(location = 8) in vec4 Joints;
        layout(location = 9) in vec4 Weights;
        #ifdef SKINNED
        uniform sampler2D _Bones;
        uniform float _FirstBone;
        #endif
        #endif
        """;

    /// <summary>
    /// Runs once without keywords and once with three of them, so that code which depends on them
    /// is compiled too.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("#define SKINNED\n#define _FOG\n#define HAS_ClipRect\n")]
    public void Downloaded_shaders_work_on_clients_that_lack_todays_functions(string keywords)
    {
        var files = Directory.GetFiles(Path.Combine(Folders.Content, "packages"), "*.shader", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        var pass = typeof(Shader).Assembly.GetType("Engine.Drawing.Shaders.ShaderPass", throwOnError: true)!;
        var common = pass.GetField("s_common", BindingFlags.NonPublic | BindingFlags.Static)!;
        // Replaces the declarations that ShaderPass shares between shaders, so it has to happen
        // before the first Compile. The field is static, which is why it is reset even if a shader
        // throws.
        common.SetValue(null, keywords + OfEachClient);
        try
        {
            // A shader that doesn't compile logs an error, which fails the test.
            foreach (var file in files) Compile(File.ReadAllText(file), file);
        }
        finally
        {
            common.SetValue(null, null);            // the client reads its own again
        }
    }

    /// <summary>
    /// Line numbers count in the author's text, although includes and the packer change what gets
    /// compiled. The last case expects only file and line, since the driver's compiler words that
    /// message itself.
    /// </summary>
    [Theory]
    [InlineData("shader Test/Bad\ninclude Surface\ncolour _Color 1", "test.shader:3: the header has no word 'colour'")]
    [InlineData("shader Test/Bad\ncolor _Tint 1\ninclude Surface", "test.shader:3: '_Tint' is declared twice")]
    [InlineData("shader Test/Bad\n[blit]\nvoid main() {}\n[pass]\nblend sometimes", "test.shader:5: 'sometimes' isn't one of")]
    [InlineData("shader Test/Bad\ninclude Picture\n[blit]\nvoid main()\n{\n    color = vec4(missing);\n}", "test.shader:6")]
    public void A_mistake_in_a_downloaded_shader_has_the_line_that_its_author_sees(string text, string error)
    {
        Expect(error);
        Compile(text, "test.shader");
    }

    [Fact]
    public void A_program_that_was_deleted_comes_back_uncompiled_but_two_never_share_their_values()
    {
        const string Vertex = "#version 330 core\nvoid main() { gl_Position = vec4(0); }";
        static int Make(string color) =>
            Graphics.Gpu.CreateProgram(Vertex, $"#version 330 core\nout vec4 color;\nvoid main() {{ color = vec4({color}); }}", out _);

        var first = Make("1");
        Graphics.Gpu.DeleteProgram(first);
        Make("0");                      // a driver may give it the number of one that is really gone
        Assert.Equal(first, Make("1"));
        // The program was handed out again just above and is in use now. The same source must
        // therefore give another number, or values set for one user would change the other's
        // picture.
        Assert.NotEqual(first, Make("1"));
    }

    static void Compile(string text, string file)
    {
        var shader = Shader.Read(Encoding.UTF8.GetString(ShaderMaker.Make(text)), file);
        shader.Warm();
        shader.DestroyNow();            // or the next test would find it by its name
    }
}
