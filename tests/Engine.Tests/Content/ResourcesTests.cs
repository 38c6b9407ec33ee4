/*
 * Checks how Resources finds, caches, unloads and reloads content, and how files become texts,
 * textures, sprites, templates, clips and controllers. A test first puts its files below the
 * content folder with Write, then asks Resources for them by path and type and compares what comes
 * back. A message that a test provokes is announced with Expect before the load that reports it.
 * Some tests rewrite a file halfway, so that its text tells whether an answer came from memory or
 * from disk.
 */
using System.Runtime.CompilerServices;
using System.Text;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Objects;
using Engine.Particles;
using Testing;
using Xunit;

namespace Engine.Tests.Content;

public sealed class ResourcesTests : Headless
{
    /// <summary>
    /// Puts the content folder below the data folder of the base options, so that the files of
    /// Write are the ones Resources sees. The base options must name a data folder, because
    /// Path.Combine throws on null.
    /// </summary>
    protected override HostOptions Options => base.Options with { ContentFolder = Path.Combine(base.Options.DataFolder!, "content") };

    static void Write(string name, string text) => Write(name, Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Takes a name relative to the resources folder, makes the folders on the way and overwrites a
    /// file that is already there, which the reload tests rely on.
    /// </summary>
    static void Write(string name, byte[] data)
    {
        var path = Path.Combine(Folders.Content, "resources", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, data);
    }

    [Fact]
    public void The_asked_type_decides_and_letters_may_differ()
    {
        // Both files answer to the path ui/hero, so the path alone can't pick one: SceneObject has
        // to lead to the template and TextAsset to the text.
        Write("ui/Hero.template.json", """{ "name": "hero" }""");
        Write("ui/hero.txt", "\ufeffHélas");
        Write("Lua/main.lua", "return 1");
        Assert.Equal("hero", Resources.Load<SceneObject>("UI/hero")!.Name);
        // The file begins with a byte order mark, which must not end up in Text.
        Assert.Equal("Hélas", Resources.Load<TextAsset>("ui/HERO")!.Text);
        Assert.Equal("return 1", Resources.Load<TextAsset>("Lua/main.lua")!.Text);
        // Even a type as wide as EngineObject leads to the template, and to the same cached
        // instance that the typed load gives.
        Assert.Same(Resources.Load<SceneObject>("ui/hero"), Resources.Load("ui/hero", typeof(EngineObject)));
        // There is a text at this path but no template, so the answer is null and not an asset of
        // the wrong type.
        Assert.Null(Resources.Load<SceneObject>("lua/main"));
        Assert.Equal((true, false), (Resources.Contains("UI/hero", typeof(TextAsset)), Resources.Contains("UI/hero", typeof(Sprite))));
        // The path leads back to a file that exists, so null shows that climbing out with ".." is
        // refused, not that nothing was found.
        Assert.Null(Resources.Load<TextAsset>("../resources/ui/hero"));
        // The filter ignores other assets of the folder. The name hero has to turn up exactly
        // once, spelled as in hero.txt and not as in the request.
        Assert.Equal(["hero"], Resources.LoadAll<TextAsset>("UI").Select(a => a.Name).Where(n => n == "hero"));
    }

    /// <summary>
    /// Unload drops the data but leaves the asset object usable: the next use of Text reads the
    /// file again. The file changes after the unload, so "second" can't come from memory. The asset
    /// is still referenced here when UnloadUnused runs, so a later load must find the same object.
    /// </summary>
    [Fact]
    public void Unloaded_data_comes_back()
    {
        Write("a.txt", "first");
        var asset = Resources.Load<TextAsset>("a")!;
        Resources.Unload(asset);
        Write("a.txt", "second");
        Assert.Equal("second", asset.Text);
        Resources.UnloadUnused();
        Assert.Same(asset, Resources.Load<TextAsset>("a"));
    }

    /// <summary>
    /// One asset stays referenced by a local, the other is dropped. The rewritten file tells them
    /// apart: "first" at the end would mean that the unused asset was still cached.
    /// </summary>
    [Fact]
    public void Only_assets_in_use_outlive_a_clearing()
    {
        Write("used.txt", "first");
        Write("unused.txt", "first");
        var used = Resources.Load<TextAsset>("used");
        LoadAndForget();
        Write("unused.txt", "second");
        Resources.UnloadUnusedLater();
        // Besides comparing, this use keeps the local alive past the call above. Without it the
        // collector could treat the asset as unused.
        Assert.Same(used, Resources.Load<TextAsset>("used"));
        GC.Collect();               // the clearing itself ends at some later time
        Assert.Equal("second", Resources.Load<TextAsset>("unused")!.Text);

        // A method of its own, because the caller's frame could keep the asset alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void LoadAndForget() => Assert.Equal("first", Resources.Load<TextAsset>("unused")!.Text);
    }

    /// <summary>
    /// One picture file answers to two types, and the sprite shares the cached texture instead of
    /// loading its own. A .sprite.json beside the picture adds settings to the sprite; red.png
    /// shows that it can be left out.
    /// </summary>
    [Fact]
    public void A_picture_is_a_texture_and_a_sprite()
    {
        var red = new Texture(2, 1);
        red.Pixels.Fill(new Color(1, 0, 0));
        Write("red.png", PictureFile.ToPng(red));
        Write("frame.png", PictureFile.ToPng(red));
        Write("frame.sprite.json", """{ "Border": [1, 0, 1, 0] }""");
        Write("broken.png", "no picture");
        var sprite = Resources.Load<Sprite>("red")!;
        Assert.Same(Resources.Load<Texture>("red"), sprite.Texture);
        var frame = Resources.Load<Sprite>("frame")!;
        Assert.Equal((Resources.Load<Texture>("frame"), 1f, "frame"), (frame.Texture, frame.Border.X, frame.Name));
        // The texture object stays in the sprite while its pixels are dropped, so the comparison
        // below makes them come back from the file.
        Resources.Unload(sprite.Texture);
        Assert.Equal(red.Data, sprite.Texture.Data);
        Expect("broken.png' can't be read as Texture");
        Assert.Equal("broken", Resources.Load<Texture>("broken")!.Name);             // magenta squares stand in
    }

    /// <summary>
    /// A request never completes within the call, even though the file is already there. One that
    /// finds nothing also gets done, with a null Asset, so IsDone alone doesn't mean success.
    /// </summary>
    [Fact]
    public void Requests_are_done_in_a_later_frame()
    {
        Write("a.txt", "text");
        var found = Resources.LoadLater<TextAsset>("a");
        var missing = Resources.LoadLater<TextAsset>("b");
        Assert.False(found.IsDone);
        Frame();
        Assert.True(found.IsDone && missing.IsDone);
        Assert.Equal("text", ((TextAsset)found.Asset!).Text);
        Assert.Null(missing.Asset);
    }

    [Fact]
    public void Templates_build_on_templates()
    {
        // The scale of 2 on the button and the offset of 1 on its label show up again in the
        // position checked at the end.
        Write("button.template.json", """{ "name": "button", "Transform": { "LocalScale": [2, 2, 2] }, "children": [{ "name": "label", "tag": "old", "Transform": { "LocalPosition": [1, 0, 0] } }] }""");
        // The first child takes the button as it is. The second changes it: a listed child whose
        // name exists in the template alters that child, and one with a new name is added.
        Write("window.template.json", """
            { "name": "window", "children": [
                { "template": "button" },
                { "template": "button", "name": "ok", "Transform": { "LocalPosition": [0, 5, 0] },
                  "children": [{ "name": "label", "tag": "new" }, { "name": "icon" }, { "name": "icon" }] } ] }
            """);
        var window = Resources.Load<SceneObject>("window")!.Copy().Transform;
        Assert.Equal(2, window.ChildCount);
        Assert.Equal("old", window.Find("button/label")!.SceneObject.Tag.ToString());
        var ok = window.Find("ok")!;
        // The label is merged into the one from the button, while the two icons stay separate
        // although they share a name: 1 + 2 = 3.
        Assert.Equal(3, ok.ChildCount);
        Assert.Equal("new", ok.Child(0).SceneObject.Tag.ToString());
        // The label keeps its offset (1, 0, 0) and ok keeps the scale of 2 from the button, so the
        // label lands at (0, 5, 0) + 2 * (1, 0, 0) = (2, 5, 0).
        Assert.Equal(new System.Numerics.Vector3(2, 5, 0), ok.Child(0).Position);
        Assert.True(ok.Child(0).SceneObject.ActiveInHierarchy);
    }

    /// <summary>
    /// The inner use of snake is reported and dropped, which ends the recursion. The tail itself
    /// stays as a plain child, so the count is 1 and not 0.
    /// </summary>
    [Fact]
    public void A_template_that_contains_itself_says_so()
    {
        Write("snake.template.json", """{ "name": "snake", "children": [{ "name": "tail", "template": "snake" }] }""");
        Expect("object 'snake/tail', template: 'snake.template.json' contains itself");
        Assert.Equal(1, Resources.Load<SceneObject>("snake")!.Transform.ChildCount);
    }

    [Fact]
    public void Animations_are_files_too()
    {
        // The one event and the last key are both at time 2, which gives the clip its length. With
        // Steps the colour holds red until the key at 2 instead of blending towards blue.
        Write("rise.clip.json", """
            { "Loops": true, "Events": [{ "Time": 2, "Method": "Land" }],
              "Tracks": [{ "Path": "a/b", "Member": "SpriteRenderer.Color", "Steps": true, "Keys": [[0, "red"], [2, "blue"]] }] }
            """);
        // The flag is on by default, so the transition from low to high can happen without the
        // test setting a parameter. The state low has no clip, which is why the controller lists
        // just one.
        Write("figure.controller.json", """
            { "Parameters": [{ "Name": "up", "Kind": "Flag", "Default": 1 }],
              "Layers": [{ "States": [{ "Name": "low" }, { "Name": "high", "Clip": "rise" }],
                           "Transitions": [{ "From": "low", "To": "high", "If": ["up"] }] }] }
            """);
        var controller = Resources.Load<AnimatorController>("figure")!;
        var clip = Assert.Single(controller.Clips);
        Assert.Equal(("rise", 2, true), (clip.Name, clip.Length, clip.Loops));
        var animator = new SceneObject("root").Add<Animator>();
        // The names form the path a/b below the animator's object, which is how the track finds
        // this renderer.
        var sprite = new SceneObject("b", new SceneObject("a", animator.Transform).Transform).Add<SpriteRenderer>();
        animator.Controller = controller;
        Frame();
        Frame();
        Assert.Equal(("high", new Color(1, 0, 0)), (animator.Current().Name, sprite.Color));
    }

    /// <summary>
    /// Unlike a broken picture, a clip with a mistake gives null. The message leads to the faulty
    /// place, with items counted from 0: in [[0, 1], [1]] the second key is item 1.
    /// </summary>
    [Theory]
    [InlineData("""{ "Length": "long" }""", "Length: needs a number, not \"long\"")]
    [InlineData("""{ "Tracks": [{ "Member": "Sky.Color", "Keys": [] }] }""", "Tracks: item 0: 'Sky.Color' should be a component class, a dot and a setting")]
    [InlineData("""{ "Tracks": [{ "Member": "Animator.Colour", "Keys": [] }] }""", "there is no such setting, only Enabled, Controller, Speed")]
    [InlineData("""{ "Tracks": [{ "Member": "Animator.Speed", "Keys": [[0, 1], [1]] }] }""", "Keys: item 1 needs [time, value]")]
    public void A_mistake_in_a_clip_is_named(string json, string error)
    {
        Write("bad.clip.json", json);
        Expect(error);
        Assert.Null(Resources.Load<AnimationClip>("bad"));
    }

    [Fact]
    public void A_written_gradient_keeps_its_colours_and_alphas()
    {
        var gradient = new Gradient((0, Color.White));
        // Colours and alphas have different times on purpose, so a file format that merged them
        // into common keys without care would change the values in between.
        gradient.SetKeys([new(0, new Color(1, 0, 0)), new(1, new Color(0, 0, 1))], [new(0.2f, 0), new(0.6f, 1)]);
        // The object is inactive before the emitter is added, so the emitter doesn't wake here.
        var sparks = new SceneObject("sparks") { Active = false };
        sparks.Add<ParticleEmitter>().ColorOverLife = gradient;
        Write("sparks.template.json", TemplateFile.Write(sparks));
        var read = Resources.Load<SceneObject>("sparks")!.Get<ParticleEmitter>()!.ColorOverLife!;
        // The times lie before, on, between and after the alpha keys. Comparing as Color32 ignores
        // rounding too small to change a byte.
        Assert.All([0, 0.2f, 0.3f, 0.6f, 1], time => Assert.Equal((Color32)gradient.Evaluate(time), (Color32)read.Evaluate(time)));
    }
}
