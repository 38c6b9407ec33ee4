/*
 * Draws small scenes that test materials, shader time, drawing order and the handling of
 * unreadable content. Most tests build their objects with Shapes, run a frame or two and compare
 * the screen with a picture; the clock test reads a single pixel and works out the expected colour
 * itself. The test of broken files first writes them into the content folder with Write and
 * announces the messages it expects, and only then loads them.
 */
using System.Numerics;
using Engine;
using Engine.Content;
using Engine.Devices;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Particles;
using Xunit;

namespace Visual.Tests;

public sealed class MaterialTests : Drawn
{
    /// <summary>
    /// Places the content folder inside the data folder of the base options, which must be set.
    /// </summary>
    protected override HostOptions Options => base.Options with { ContentFolder = Path.Combine(base.Options.DataFolder!, "content") };

    /// <summary>
    /// From the left: two sprites that share a material, one with its own copy, and one whose different shader reads the same colour and
    /// adds a blue outline in a second pass.
    /// </summary>
    [Fact]
    public void Materials_are_shared_copied_and_given_other_shaders()
    {
        Shapes.Camera();
        var shared = new Material(Shader.Find("Sprites/Default")!);
        // The centres lie at -1.05, -0.35, 0.35 and 1.05, so the row is centred on the camera.
        var squares = Enumerable.Range(0, 4).Select(i => Shapes.Square(new Vector3(i * 0.7f - 1.05f, 0, 0), Color.White)).ToArray();
        foreach (var square in squares) square.SharedMaterial = shared;
        // Reading Material gives this square its own copy, so it stays green when the shared
        // material turns orange on the next line.
        squares[2].Material.Values.SetColor("_Color", new Color(0, 1, 0));
        shared.Values.SetColor("_Color", new Color(1, 0.5f, 0));
        // This copy is taken after the shared material turned orange, so it carries that colour
        // into the new shader's _Color. The first pass draws stripes in it; the second adds blue
        // where uv.x is 0.8 or more, which is the right-hand fifth of the square.
        squares[3].Material.Shader = Shader.Read("""
            shader Test/Stripes
            color _Color 1 1 1 1
            keywords _WIDE
            [vertex]
            out vec2 uv;
            void main() { uv = Uv; gl_Position = ToClip(WorldPosition()); }
            [fragment]
            in vec2 uv;
            out vec4 color;
            void main()
            {
            #ifdef _WIDE
                color = _Color * step(0.5, fract(uv.y * 3));
            #else
                color = _Color * step(0.5, fract(uv.y * 10));
            #endif
            }

            [pass]
            blend add
            [vertex]
            out vec2 uv;
            void main() { uv = Uv; gl_Position = ToClip(WorldPosition()); }
            [fragment]
            in vec2 uv;
            out vec4 color;
            void main() { color = vec4(0, 0, 1, step(0.8, uv.x)); }
            """, "stripes.shader");
        // Set globally and not on the material, the keyword must still choose the branch with 3
        // stripes instead of 10.
        Globals.Values.SetKeyword("_WIDE", true);
        Frame();
        Check("materials");
    }

    /// <summary>The red of the square goes round three times in eight seconds, and its green tells the parts of a second.</summary>
    [Theory]
    [InlineData(2.1)]
    [InlineData(604_800.1)]
    [InlineData(600 * 1024 - 0.1)]
    [InlineData(600 * 1024 + 0.1)]
    public void Shaders_move_things_as_evenly_after_a_week(double seconds)
    {
        Shapes.Camera();
        var material = new Material(Shader.Read("""
            shader Test/Clock
            float _Start 0
            [vertex]
            void main() { gl_Position = ToClip(WorldPosition()); }
            [fragment]
            out vec4 color;
            void main() { color = vec4(Cycle(0.375), Since(_Start), 0, 1); }
            """, "clock.shader"));
        // Whole seconds of this size are exact in a float, but fractions are not: near 604800
        // floats lie 1/16 apart. The fraction must therefore come from Since in the shader, not
        // from this value.
        material.Values.SetFloat("_Start", (float)Math.Floor(seconds));
        Shapes.Square(Vector3.Zero, Color.White, 4).SharedMaterial = material;
        // Moves the start of the scene back so that it seems to have run for the given seconds;
        // the frame of zero length then keeps that age.
        typeof(Clock).GetProperty(nameof(Clock.SceneStart))!.SetValue(null, Clock.Time - seconds);
        Frame(0);
        var pixel = Screenshot.Take().GetPixel(Screen.Width / 2, Screen.Height / 2);
        // The remainder compares positions on a circle, so 0.999 and 0.001 count as close. For 2.1
        // seconds, 2.1 * 0.375 = 0.7875 is the expected red; for 604800.1 it is 226800.0375, so
        // 0.0375.
        Assert.Equal(0, Math.IEEERemainder(seconds * 0.375 - pixel.R, 1), 0.01);
        // For 2.1 seconds the start is 2, which leaves a green of 0.1.
        Assert.Equal(seconds - Math.Floor(seconds), pixel.G, 0.01);
    }

    /// <summary>
    /// Left: opaque objects hide each other by depth and transparent ones are drawn back to front, whatever their scene order.
    /// Right, bottom to top by sorting order: a near sprite, a farther cube, sparks, and a distant sprite. The white sprite has a
    /// low order in a higher sorting layer.
    /// </summary>
    [Fact]
    public void Sprites_meshes_and_particles_have_one_order()
    {
        Shapes.Camera();
        var clear = 0.6f;
        // Red is created first but is nearer than green, so it must be drawn after it. The opaque
        // cube at depth 0 lies between them: it covers green and shows through red.
        Shapes.Square(new Vector3(-1, 0.3f, -1), new Color(1, 0, 0, clear), 0.6f);
        Shapes.Square(new Vector3(-0.8f, 0.1f, 1), new Color(0, 1, 0, clear), 0.6f);
        Shapes.Cube(new Vector3(-0.9f, -0.3f, 0), new Color(0.5f, 0.5f, 1), 0.7f);
        Shapes.Cube(new Vector3(-0.5f, -0.5f, 1), new Color(1, 1, 0.5f), 0.7f);

        Shapes.Square(new Vector3(0.8f, 0.5f, 0), new Color(0.3f, 0.3f, 0.6f), 0.9f).SortingOrder = 1;
        // The cube is farther away than the sprite before it, yet its higher sorting order must
        // put it in front.
        Shapes.Cube(new Vector3(0.8f, 0.3f, 3), new Color(0, 0.8f, 0.4f), 0.6f).SortingOrder = 2;
        var sparks = new SceneObject("sparks").Add<ParticleEmitter>();
        sparks.Seed = 3;
        sparks.Rate = 0;
        // With a rate of 0, this single burst makes all the sparks, and without speed they stay
        // where they appear.
        sparks.Bursts = [new ParticleBurst { Count = 30 }];
        sparks.Shape = ParticleShape.Ball;
        sparks.Radius = 0.5f;
        sparks.SortingOrder = 3;
        sparks.StartSpeed = 0;
        sparks.StartSize = 0.08f;
        sparks.StartColor = new Color(1, 1, 0);
        sparks.Transform.LocalPosition = new Vector3(0.8f, -0.1f, 1);
        Shapes.Square(new Vector3(0.8f, -0.6f, 9), new Color(0.7f, 0.3f, 0.2f), 0.6f).SortingOrder = 4;
        var top = Shapes.Square(new Vector3(1.1f, -0.5f, 9), Color.White, 0.3f);
        // The layer is compared before the order, so even -5 here must come out above the order 4
        // of the sprite behind it.
        top.SortingLayer = "1";
        top.SortingOrder = -5;
        Frames(2);
        Check("sorting");
    }

    /// <summary>Shows a broken shader, texture and model beside an intact object.</summary>
    [Fact]
    public void Broken_things_are_seen_and_named()
    {
        // _Colour is not declared, only _Color. It stands in the tenth line of this text, which is
        // the line number in the message expected below.
        Write("bad.shader",
            "shader Test/Bad\ncolor _Color\n\n[vertex]\nvoid main() { gl_Position = ToClip(WorldPosition()); }\n[fragment]\nout vec4 "
                + "color;\nvoid main()\n{\n    color = _Colour;\n}\n");
        Write("bad.png", "no picture");
        Write("bad.glb", "no model");
        Expect("bad.shader:10: error");
        Expect("bad.png' can't be read as Texture");
        Expect("bad.glb' can't be read as Model");
        Shapes.Camera();
        Shapes.Square(new Vector3(-1.1f, 0, 0), Color.White).SharedMaterial = new Material(Shader.Find("Test/Bad")!);
        // Loading must give a usable texture even for this file. The 64 by 64 area at 64 pixels
        // per unit makes the sprite one unit wide.
        Shapes.Square(new Vector3(-0.4f, 0, 0), Color.White).Sprite = new Sprite(Resources.Load<Texture>("bad")!, new Rect(0, 0, 64, 64),
            new Vector2(0.5f), 64);
        var model = Resources.Load<SceneObject>("bad")!.Copy().Transform;
        model.LocalPosition = new Vector3(0.4f, -0.25f, 0);
        model.LocalScale = new Vector3(0.5f);
        Shapes.Cube(new Vector3(1.1f, 0, 0), new Color(0.5f, 0.8f, 0.5f));
        Frame();
        Check("broken");
    }

    /// <summary>
    /// Puts a file where Resources finds it by name, creating the folder if needed and replacing a
    /// file of the same name.
    /// </summary>
    static void Write(string name, string text)
    {
        var path = Path.Combine(Folders.Content, "resources", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
