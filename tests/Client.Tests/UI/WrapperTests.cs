/*
 * Checks the thin layer through which older code and scripts reach the interface: the UITransform
 * wrappers handed out by TransContainer, the helpers in UiUtil and the Kit widgets. A value is set
 * through the wrapper and read from the real component, or the other way round. The last test does
 * the same from a script, where the wrappers also serve as tabs.
 */
using System.Numerics;
using Client.Presentation.Props;
using Client.UI.Framework;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Client.UI.Kit.Tweeners;
using Client.UI.Widgets;
using Engine;
using Engine.Drawing;
using Engine.UI;
using Xunit;

namespace Client.Tests.UI;

public sealed class WrapperTests : UITest
{
    [Fact]
    public void A_container_finds_the_nearest_name_and_tolerates_a_missing_one()
    {
        var window = Window("Shop").Transform;
        // The deeper "title" comes first in the tree, so a plain search from top to bottom would
        // find it before the nearer one.
        Box("title", Box("page", window)).SceneObject.Add<KitLabel>();
        var near = Box("title", window).SceneObject.Add<KitLabel>();
        var parts = new TransContainer(window);
        parts.Prepare(["title", "missing"]);
        parts["title"]!.text = "Bread";
        Assert.Equal("Bread", near.Content);
        near.SceneObject.DestroyNow();
        // The container keeps the wrapper of a destroyed object, which then reports IsNULL.
        // Another Prepare is needed to find the remaining "title".
        Assert.True(parts["title"]!.IsNULL);
        parts.Prepare(["title"]);
        Assert.Equal("page", parts["title"]!.parent!.Name);

        // A name that was not found still gives a wrapper. Its setters do nothing and its getters
        // return defaults, so callers need no null check; only the lookup of a child returns null.
        var missing = parts["missing"]!;
        missing.text = "x";
        missing.active = true;
        missing.sliderValue = 1;
        missing.depth = 1;
        missing.layer = 1;
        missing.sortingLayerID = 1;
        missing.PlayTween(true, null);
        Assert.Equal((true, "", false, 0f, null), (missing.IsNULL, missing.text, missing.active, missing.sliderValue, missing["child"]));

        Expect("[SetSliderValue]: slider not exist.");
        // "page" and "bar" were never prepared; the indexer looks them up on demand.
        parts["page"]!.sliderValue = 0.5f;
        Box("bar", window).SceneObject.Add<ZVUIProgressBar>();
        parts["bar"]!.sliderValue = 0.5f;
        // The window itself has no bar, so the value comes from the one below it.
        Assert.Equal(0.5f, parts[window]!.sliderValue);
    }

    [Fact]
    public void A_depth_reaches_widgets_panels_and_renderers_with_their_offsets()
    {
        var root = Box("root", Root);
        root.SceneObject.Add<KitPanel>();
        var sprite = Box("sprite", root).SceneObject.Add<KitSprite>();
        var marked = Box("marked", root).SceneObject;
        marked.Add<ResetSortingOrder>().m_sortorder = 5;
        var renderer = marked.Add<SpriteRenderer>();
        // Inactive on purpose: the depth must reach hidden objects as well.
        marked.Active = false;

        var wrapper = new UITransform(root) { depth = 100, sortingLayerID = 3 };
        var canvas = root.Get<Canvas>()!;
        // The renderer gets 100 plus its own offset of 5. The widget and the canvas have no offset
        // and get 100.
        Assert.Equal((100, 100, "3", 105, "3"),
            (sprite.Depth, canvas.SortingOrder, canvas.SortingLayer, renderer.SortingOrder, renderer.SortingLayer));
        // The wrapper reads its order back from the renderer, hence 105 and not the 100 that was
        // set.
        Assert.Equal((105, 3, 3), (wrapper.sortingOrder, wrapper.sortingLayerID, wrapper.PanelSortingLayerID));
    }

    [Fact]
    public void Kit_widgets_take_their_textures_size_and_no_ray_casts()
    {
        var picture = Box("picture", Window("Old").Transform).SceneObject.Add<KitTexture>();
        picture.Texture = new Texture(128, 32);
        UiUtil.SetObjAdaptTexture(picture.Transform.Parent, 0.3f);
        // 128 and 32 times 0.3 are 38.4 and 9.6; both are cut off, not rounded.
        Assert.Equal(new Vector2(38, 9), picture.RectTransform.Rect.Size);
        UiUtil.MakePixelPerfect(picture.Transform);
        Assert.Equal((128, 32, null), (picture.Width, picture.Height, HitAt(0, 0)));

        var sprite = Box("sprite", Root).SceneObject.Add<KitSprite>();
        sprite.Sprite = ZVUIManager.noneSprite;
        UiUtil.AdjustToMaxSize(sprite.Transform, 64);
        Assert.Equal((64, 64), (sprite.Width, sprite.Height));
        picture.Texture = new Texture(82, 41);          // in floats, 64 / 82 * 82 is below 64
        UiUtil.AdjustToMaxSize(picture.Transform, 64);
        // The longer side becomes 64, and the other follows: 41 * 64 / 82 = 32.
        Assert.Equal((64, 32), (picture.Width, picture.Height));
        // The alpha of 80 is dropped from the text form, and a string that is no colour gives a
        // clear one.
        Assert.Equal(("<color=#FF0000>", Color.Clear),
            (UiUtil.ColorToString(UiUtil.IntToColor("#ff000080")), UiUtil.IntToColor("no colour")));
    }

    [Fact]
    public void Inputs_and_tweens_call_their_listeners()
    {
        var box = Box("box", Root).SceneObject;
        var input = box.Add<KitInput>();
        box.Add<KitPlayTween>();
        var heard = "";
        var wrapper = new UITransform(box) { inputChange = () => heard += input.Value };
        input.Value = "typed";
        wrapper.PlayTween(true, () => heard += " replaced");
        // Starts before a frame has passed, so its callback takes the place of the first one,
        // which is never called.
        wrapper.PlayTween(false, () => heard += " finished");
        Frames(3);
        Assert.Equal("typed finished", heard);
    }

    [Fact]
    public void Scripts_use_wrappers_and_tabs()
    {
        var window = Window("Shop").Transform;
        Box("first", window).SceneObject.Add<KitLabel>();
        Box("second", window);
        Start();
        Run("""
            parts = TransContainer(ZVUIManager.GetViewTrans("Shop"))
            parts:Prepare({ "first", "second" })
            parts:GetTrans("first").text = "Hello"
            tabs = TabGroup()
            tabs:AddTab(parts:GetTrans("first").transform)
            tabs:AddTab(parts:GetTrans("second").transform)
            tabs:SetTab("second")
            """);
        // The label is read although its tab is hidden by now.
        Assert.Equal(("Hello", false, true),
            (UiUtil.GetLabel(window), window.Child(0).SceneObject.Active, window.Child(1).SceneObject.Active));
        // No tab has this name, so the choice leaves none showing and "second" is switched off
        // too.
        Run("tabs:SetTab('third')");
        Assert.Equal("false", Eval("parts:GetTrans('second').active"));
    }
}
