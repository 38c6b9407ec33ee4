/*
 * Checks materials, the shader values behind them and the reading of shader text. Read and Add
 * build a small shader and a renderer that uses a given material, and the tests then watch which
 * value wins: that of the renderer, the material, the globals or the shader's default. The last
 * test gives broken shader texts and expects a message with file and line.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests.Drawing;

public sealed class MaterialTests : Headless
{
    /// <summary>
    /// Declares _Speed with the default 2, which the tests count on when nothing else is set. The
    /// extra text goes into the header, ahead of the passes.
    /// </summary>
    static Shader Read(string name, string more = "") =>
        Shader.Read($"shader {name}\nfloat _Speed 2\n{more}\n[vertex]\nvoid main() {{}}\n[fragment]\nvoid main() {{}}", "test.shader");

    /// <summary>
    /// Sets SharedMaterial, because merely reading Material would already make a copy of its own.
    /// </summary>
    static SpriteRenderer Add(Material material)
    {
        var item = new SceneObject("item").Add<SpriteRenderer>();
        item.SharedMaterial = material;
        return item;
    }

    [Fact]
    public void Asking_for_a_renderers_material_makes_its_own_copy()
    {
        var shared = new Material(Read("Test/A")) { Name = "wood" };
        SpriteRenderer a = Add(shared), b = Add(shared);
        // This first read of Material makes the instance and puts it in place of the shared one,
        // so b keeps the default 2 while a gets 5.
        a.Material.Values.SetFloat("_Speed", 5);
        Assert.Equal("wood (Instance)", a.Material.Name);
        Assert.Same(a.Material, a.SharedMaterial);
        Assert.Equal((5, 2), (a.Material.Get("_Speed").Float, b.SharedMaterial!.Get("_Speed").Float));

        // A copied object gets its own material instance, and an instance is destroyed with its renderer.
        var c = a.SceneObject.Copy().Get<SpriteRenderer>()!;
        Assert.NotSame(a.Material, c.Material);
        Assert.Equal(5, c.Material.Get("_Speed").Float);
        var own = a.Material;
        a.SceneObject.DestroyNow();
        // The local still holds a reference, so "own == null" is true through the engine's own
        // comparison, which treats a destroyed object as null. The shared material and the copy's
        // instance must survive.
        Assert.True(own == null && shared != null && c.Material != null);
    }

    /// <summary>
    /// A value set under a name the shader doesn't declare is kept, although Has denies it. Once a
    /// shader declares _Other, the stored red (R = 1) wins over that shader's default 0 0 1.
    /// </summary>
    [Fact]
    public void Another_shader_finds_the_same_values()
    {
        var material = new Material(Read("Test/A"));
        material.Values.SetColor("_Other", new Color(1, 0, 0));
        material.Values.SetFloat("_Speed", 7);
        Assert.False(material.Has("_Other"));
        material.Shader = Read("Test/B", "queue 2900\ncolor _Other 0 0 1");
        Assert.True(material.Has("_Other"));
        Assert.Equal((7, 1, 2900), (material.Get("_Speed").Float, material.Get("_Other").Color.R, material.Queue));
    }

    [Fact]
    public void Values_come_from_the_renderer_then_the_material_then_the_globals()
    {
        var material = new Material(Read("Test/A"));
        var own = new ValueSet();
        // Looks the value up anew on each call. The steps below add sources from the weakest to
        // the strongest, and each new one must beat those before it: 2, 3, 4, 5.
        float Find() => ShaderProgram.Find("_Speed", own, material, new ShaderValue(new Vector4(2))).Float;
        Assert.Equal(2, Find());
        Globals.Values.SetFloat("_Speed", 3);
        Assert.Equal(3, Find());
        material.Values.SetFloat("_Speed", 4);
        Assert.Equal(4, Find());
        own.SetFloat("_Speed", 5);
        Assert.Equal(5, Find());
    }

    /// <summary>
    /// Lines count from 1, and a remark after // is ignored. A name can be declared once, whatever
    /// its type. A shader without a name is filed under the name of its file, which is why the last
    /// case looks for test.shader.
    /// </summary>
    [Theory]
    [InlineData("shader Test/Bad\nblend sometimes", "test.shader:2: 'sometimes' isn't one of none, alpha")]
    [InlineData("shader Test/Bad\ncolour _Color 1", "test.shader:2: the header has no word 'colour'")]
    [InlineData("shader Test/Bad\nfloat _Speed fast", "test.shader:2: 'fast' isn't a number")]
    [InlineData("shader Test/Bad\n[vertex]\nvoid main() {}", "test.shader:3: a pass needs [vertex] and [fragment]")]
    [InlineData("shader Test/Bad // remark\nfloat _Speed 1\ncolor _Speed 1", "test.shader:3: '_Speed' is declared twice")]
    [InlineData("shader Test/Bad\nstencil equal 300 keep", "test.shader:2: '300' isn't a whole number from 0 to 255")]
    [InlineData("shader // no name", "test.shader:1: 'shader' needs a value", "test.shader")]
    public void A_broken_shader_says_where_and_has_a_stand_in(string text, string error, string name = "Test/Bad")
    {
        Expect(error);
        Shader.Read(text, "test.shader");
        Assert.Single(Shader.Find(name)!.Passes);
    }
}
