/*
 * Tests `ZVUINew` from C#: a test builds a few objects, calls an operation and checks what they
 * look like, often after some frames. The widest test finds operations by reflection and feeds
 * them missing targets, with `s_loud` naming those that may log. Others pin down who ends a tween,
 * what a reload does to script hooks, how input travels, and where cameras, models and followers
 * stand. Tests that run a script call `Start` before `Run`. One test covers the older `ZVUI`, and
 * the last one measures allocation.
 */
using System.Numerics;
using System.Reflection;
using Client.Presentation;
using Client.Resources.Pools;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Client.UI.Framework.Models;
using Client.UI.Framework.Statuses;
using Client.UI.Kit;
using Client.UI.Widgets;
using Client.UI.Widgets.Joysticks;
using Client.UI.Widgets.Tabs;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Animating;
using Engine.Animating.Skeletons;
using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Objects;
using Engine.Particles;
using Engine.Rays;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;
using Xunit;

namespace Client.Tests.UI.Facade;

public sealed class FacadeTests : UITest
{
    /// <summary>The operations that log when their target or its component is missing. All others must be silent.</summary>
    static readonly HashSet<string> s_loud =
    [
        "GetComponent", "GetText", "CalculateLabelHeight", "CalculateInputTextHeight", "SetInputHide", "SetInputAllTextOnFocus",
        "InteractableInputField",
        "SetInputCancelCallback", "SetInputTouchCallback", "SetInputSelectCallback", "SetClickPadding", "SetEventThrough", "SetUIMsgPlugin",
        "SetPassScrollEvent",
        "SetPassScrollEventForScrollView", "LoadWeakLoad", "SetCameraDepth", "SetCanvasSortingOrder", "SetAsFront", "SetSiblingIndex",
        "SetCanvasGroupBlocksRaycasts", "SetCanvasEventCamera", "SetLocalPosition", "SetPosition", "SetLocalScale", "SetAlign",
        "UpdateViewSelf", "DisableLayout",
        "ConvertPlayTweenAlpha", "SetImg", "CreateRenderTextureRoot", "RenderParticleAsUI", "AdaptEffectLayer",
        "AdaptEffectChildrenOffsetOrder",
    ];

    [Fact]
    public void Every_page_of_the_scene_does_what_it_expects() => PlaySample("facade");

    /// <summary>
    /// Calls each operation that takes a path with four bad targets and records by name which ones
    /// log a failure and which throw. Overloads share a name, so one loud overload makes the name
    /// count as loud.
    /// </summary>
    [Fact]
    public void Misses_are_silent_except_in_the_listed_operations()
    {
        ResMgr.Init();
        Allow("");
        var logging = new HashSet<string>();
        var throwing = new HashSet<string>();
        var current = "";
        // Charges a failure to the operation named in `current`. Failed loads are left out,
        // because the made-up string arguments name no real resource and that says nothing about a
        // missing target.
        void Hear(LogLine line)
        {
            if (line.IsFailure && !line.Text.Contains("load failed")) logging.Add(current);
        }

        Log.Written += Hear;
        // The parameter must be called `path` and be a string, so renaming it in the facade takes
        // an operation out of this test without any failure but the count below.
        var operations = typeof(ZVUINew).GetMethods()
            .Where(m => !m.IsGenericMethod && m.GetParameters().Any(p => p.Name == "path" && p.ParameterType == typeof(string))).ToList();
        foreach (var operation in operations)
        {
            current = operation.Name;
            var bare = new SceneObject("bare").Transform;
            var gone = new SceneObject("gone").Transform;
            gone.SceneObject.DestroyNow();
            // The four cases are no transform at all, a path that leads nowhere, a destroyed
            // transform, and a living object that lacks the wanted component.
            foreach (var (trans, path) in new (Transform?, string?)[] { (null, "a"), (bare, "a/b"), (gone, null), (bare, null) })
            {
                try
                {
                    // Reflection wraps whatever the operation throws in a
                    // TargetInvocationException, so the catch below sees failures of the operation
                    // itself.
                    operation.Invoke(null, [.. operation.GetParameters().Select(p => Argument(p, trans, path))]);
                }
                catch (TargetInvocationException)
                {
                    throwing.Add(current);
                }
            }
            // Lets work that was put off to the frame log now, while `current` still names its
            // operation.
            Frame();
        }
        Log.Written -= Hear;

        // Guards the checks below, which would pass too easily if the filter found few or no
        // operations.
        Assert.True(operations.Count > 180);
        Assert.Equal("GetSortingOrder SetSortingOrder", string.Join(' ', throwing.Order()));
        Assert.Empty(logging.Except(s_loud));
        // The list must be exact in both directions: the line above rejects a log from an unlisted
        // name, and this one rejects a listed operation that stayed silent. Listed names that the
        // filter did not pick are ignored.
        Assert.Empty(s_loud.Intersect(operations.Select(m => m.Name)).Except(logging));
    }

    /// <summary>
    /// Null stands for the remaining parameters; for a value type, reflection turns it into the
    /// default, such as 0 or false.
    /// </summary>
    static object? Argument(ParameterInfo parameter, Transform? trans, string? path) => parameter switch
    {
        { Name: "path" } => path,
        _ when parameter.ParameterType == typeof(Transform) => trans,
        _ when parameter.ParameterType == typeof(string) => "word",
        _ when parameter.ParameterType == typeof(Type) => typeof(Image),
        _ => null,
    };

    [Fact]
    public void Two_tweens_share_a_block_and_a_particle_fade_starts_from_the_materials_tint()
    {
        var sprite = new SceneObject("sprite").Add<SpriteRenderer>();
        sprite.Material.Values.SetColor("_TintColor", new Color(1, 0.5f, 0));
        // Both tweens write to the same property block, so each must keep the other's value. With
        // the linear ease, half of the second gives 0.5 on the way to 1 and 2 on the way to 4.
        ZVUINew.TweenMaterialFloat(sprite.Transform, "_A", 1, 1)!.SetEase(1);
        ZVUINew.TweenMaterialFloat(sprite.Transform, "_B", 4, 1)!.SetEase(1);
        ZVUINew.DOParticleFade(0, 1, sprite.Transform);
        Frame(0.25);
        Frame(0.25);

        ShaderValue Value(string name) => sprite.Properties.TryGet(name, out var value) ? value : default;
        Near(0.5f, 2, new Vector2(Value("_A").Float, Value("_B").Float));
        // The fade is asked to change alpha alone; green can be 0.5 in the block only if the
        // colour was taken from the material.
        Assert.Equal(0.5f, Value("_TintColor").Color.G);
        Assert.InRange(Value("_TintColor").Color.A, 0.1f, 0.9f);
    }

    [Fact]
    public void A_kill_by_target_spares_a_free_tween_but_destruction_ends_it_and_returns_its_list()
    {
        var box = Box("box", Root);
        new SceneObject("sprite", box).Add<SpriteRenderer>();
        var list = box.GetComponentsInChildrenWithPool<SpriteRenderer>(false);
        // The reference is kept on purpose after the list went back to its pool. The renderer
        // tween below borrows the same list, so its count shows 1 while the tween holds it and 0
        // once it is returned.
        list.Recycle();
        var bound = ZVUINew.TweenPanelAlpha(0, 1, box)!;
        // The last argument leaves this tween unbound from the CanvasGroup, so `KillAllOf` ends
        // `bound` and not this one. Destroying the box must still end it.
        var free = ZVUINew.TweenPanelAlpha(0, 1, box, null, 1)!;
        var together = ZVUINew.TweenSpriteRendererAlphaWithEase(box, 1, 0, 1, 1)!;
        Tween.KillAllOf(box.Get<CanvasGroup>()!);
        Assert.Equal((false, true, 1), (bound.IsActive, free.IsActive, list.Count));

        box.SceneObject.DestroyNow();
        Frame();
        Assert.Equal((false, false, 0), (free.IsActive, together.IsActive, list.Count));
    }

    [Fact]
    public void Killed_typing_keeps_its_part_and_turns_shrinking_back_on()
    {
        var label = Box("label", Root, 400).SceneObject.Add<ZVUIImgText>();
        label.Content = "0123456789";
        label.AutoShrink = true;
        ZVUINew.DOText(5, label.Transform);
        Frames(61);
        Assert.False(label.AutoShrink);
        ZVUINew.KillDOText(label.Transform);
        Assert.Equal(("01234", true), (label.Content, label.AutoShrink));

        // The text is now the five characters left by the kill. A second call in the middle of
        // typing must remember all five; had it taken the part on show as its text, the label
        // would stop short of 01234.
        ZVUINew.DOText(5, label.Transform);
        Frames(31);
        ZVUINew.DOText(5, label.Transform);         // still types the whole
        Frames(61);
        Assert.Equal("01234", label.Content);
        ZVUINew.SetUGUIText(["new"], label.Transform);
        Frames(31);
        Assert.Equal("new", label.Content);
    }

    [Fact]
    public void A_reload_clears_the_scripts_hooks_and_kills_their_tweens()
    {
        Start();
        // The hooks, callbacks and tweens all lead to `count`, so a single one that outlives the
        // reload makes the sum differ from 0.
        Run("""
            function count() calls = calls + 1 end
            calls, ZVUINew.SetLayerCb = 0, count
            ZVUINew.SetRemoveWindowFunc(count)
            ZVUINew.TweenTo(0, 1, 0.1, 1, count, count)
            ZVUINew.AddComponent("ViewBaseBefore", ZVUIManager.root, "Loading"):RegisterFunc(count)
            ZVUINew.TweenPanelAlpha(1, 0.1, ZVUIManager.root):OnComplete(count)
            """);
        var count = LuaManager.GetLuaFunction("count")!.As<Action>();
        var tabs = Box("tabs", Root).SceneObject.Add<ZVUIAlphaTabGroup>();
        tabs.tabList.Add(Box("tab", tabs.Transform).SceneObject);
        ZVUINew.SetAnimTab(true, tabs.Transform, "tab", count, count);
        // Must come after everything is registered and before the calls that would fire the hooks.
        // The 30 frames below give a surviving tween time to call back.
        ModelReload.LuaReferenceRelease();
        ZVUINew.SetLayer(5, Box("box", Root));
        ZVUINew.LuaRemoveWindow("Mail", 0);
        Frames(30);
        Assert.Equal("0", Eval("calls"));
    }

    [Fact]
    public void A_child_is_added_whole_though_the_hook_for_layers_fails()
    {
        Start();
        Run("ZVUINew.SetLayerCb = function() error('oops') end");
        Expect("oops");
        // The pattern sits under another page, so the check also shows that the new child goes to
        // the given parent and not to the pattern's own.
        var child = ZVUINew.AddChild(Root.SceneObject, Box("pattern", Box("page", Root)).SceneObject);
        Assert.Equal(Root, child?.Transform.Parent);
    }

    [Fact]
    public void A_message_from_a_script_reaches_listed_methods_but_no_private_one()
    {
        var clicks = 0;
        Box("button", Window("Shop").Transform).SceneObject.Add<ZVUIEvent>().onDown = _ => clicks++;
        // Adds 10 where a press adds 1, so the sum tells which message arrived: 1 means the press
        // alone, 11 both.
        Root.Find("Loading/Shop_uiwindow/button")!.Get<ZVUIEvent>()!.onClick = _ => clicks += 10;
        Start();
        Run("""
            ZVUINew.SendMessage("HandleClick", ZVUIManager.root, "Loading/Shop_uiwindow/button")
            ZVUINew.SendMessage("OnPointerDown", ZVUIManager.root, "Loading/Shop_uiwindow/button")
            """);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_child_that_is_being_destroyed_may_have_its_parent_emptied()
    {
        var list = Box("list", Root);
        var first = Box("first", list);
        var second = Box("second", list);
        Box("Core", Box("JoyStick", first));
        var stick = first.SceneObject.Add<MoveJoyStick>();
        stick.OnPointerDown(new PointerEvent(1));
        // Set after the press, so the press cannot empty the list early. The held stick raises the
        // event while `first` is being destroyed, and the callback then empties the parent in the
        // middle of that destruction.
        stick.SetJoyStickEvent((_, _) => ZVUINew.DestroyAllChilds(list.SceneObject));
        ZVUINew.DestroySelf(first);
        // A destroyed Transform compares equal to null although the variable still holds a
        // reference.
        Assert.True(second == null && list.ChildCount == 0);
    }

    [Fact]
    public void An_event_trigger_takes_only_the_kinds_that_it_has_entries_for()
    {
        var list = Box("list", Window("Chat").Transform, 400, 400).SceneObject.Add<Slider>();
        var field = Box("field", list.Transform).SceneObject;
        field.Add<Image>();
        var heard = new List<int>();
        foreach (var kind in (int[])[2, 3]) ZVUINew.BindEventTrigger(kind, field.Transform)!.AddListener(_ => heard.Add(kind));
        Frame();
        Tap(0, 0);
        Assert.Equal([2, 3], heard);
        // The field has no entry for dragging, so the search must pass over its trigger and find
        // the slider above it. Otherwise a list could not be dragged by its items.
        Assert.Same(list.SceneObject, UIEvents.FindHandler<IDragHandler>(field));
    }

    [Fact]
    public void A_labels_height_is_in_canvas_units_on_a_large_screen()
    {
        // On this screen a canvas unit and a pixel differ, so a height left in pixels would not
        // match.
        UseScreen(2400, 1080);
        var label = Box("label", Window("Mail").Transform, 400).SceneObject.Add<Text>();
        label.Content = "one\ntwo";
        label.FontSize = 20;
        Frame();
        Assert.Equal(MathF.Ceiling(label.PreferredHeight), ZVUINew.CalculateLabelHeight(label.Transform));
    }

    [Fact]
    public void The_screen_fade_takes_the_topmost_band_of_cameras()
    {
        ZVUIManager.uiCamera!.Enabled = false;
        var cameras = ((float[])[0, 5, 12, 1000]).Select(depth => (Camera: new SceneObject("camera").Add<Camera>(), Depth: depth)).ToList();
        cameras.ForEach(each => each.Camera.Depth = each.Depth);
        ZVUINew.PlayScreenFade(true, 1);
        // The cameras at depths 0 and 5 must get no fade controller, although they are enabled as
        // well.
        Assert.Equal([12, 1000], cameras.Where(each => each.Camera.Get<ScreenFadeController>() != null).Select(each => each.Depth));
    }

    [Fact]
    public void A_press_on_a_bar_tells_its_callbacks_in_order()
    {
        var bar = Box("bar", Window("Shop").Transform, 200, 20).SceneObject.Add<ZVUIProgressBar>();
        bar.SceneObject.Add<Image>();
        bar.FillRect = Box("fill", bar.Transform);
        var heard = new List<string>();
        ZVUINew.SetProgressBarCallback(() => heard.Add("replaced"), bar.Transform);
        // Setting a callback replaces the one before, so "replaced" must not be heard.
        ZVUINew.SetProgressBarCallback(() => heard.Add("value"), bar.Transform);
        ZVUINew.SetProgressBarClickCallback(() => heard.Add("down"), bar.Transform);
        ZVUINew.SetProgressBarSubmitCallback(() => heard.Add("up"), bar.Transform);
        ZVUINew.SetOnAllChange(changed => heard.Add(changed.Name));
        Frame();
        Tap(50, 0);
        // The second tap hits the same place and leaves the value as it is, so it adds just "down"
        // and "up". The place is counted from the middle: (100 + 50) / 200 gives the 0.75 checked
        // below.
        Tap(50, 0);
        Assert.Equal("value down bar up down up", string.Join(' ', heard));
        Assert.Equal(0.75f, bar.Value, 0.01f);

        ZVUINew.SetProgressBar(float.NaN, bar.Transform);
        Assert.Equal(0, bar.Value);
        // The bar is destroyed by its own callback during the press; the tap must then finish
        // without an exception, which is the whole check.
        ZVUINew.SetProgressBarClickCallback(bar.SceneObject.DestroyNow, bar.Transform);
        Tap(50, 0);
    }

    [Fact]
    public void Model_views_never_share_a_place_and_rest_while_hidden()
    {
        var page = Window("Heroes").Transform;
        // Renders the same model twice, since a repeated call must reuse the camera; the child
        // count of 1 below depends on it.
        Transform Show()
        {
            var model = new SceneObject("model", new SceneObject("root", page).Transform).Transform;
            ZVUINew.RenderModelToImage(model);
            ZVUINew.RenderModelToImage(model);
            return model;
        }
        var first = Show();
        var second = Show();
        var texture = first.Get<ModelRenderController>()!.MCameraRenderTexture;
        first.SceneObject.DestroyNow();
        // The tuple is evaluated from left to right, after `first` is gone. The view that `Show`
        // makes there can stand at 3000 again, while `second` keeps 6000.
        Assert.Equal((6000, 3000, 1, true), (second.LocalPosition.X, Show().LocalPosition.X, second.ChildCount, texture == null));

        second.Get<ModelRenderController>()!.Pause();
        Frames(2);
        Assert.False(second.Child(0).Get<Camera>()!.Enabled);
    }

    [Fact]
    public void A_scenes_camera_is_off_while_its_texture_is_given_back()
    {
        UseScreen(2400, 1080);
        var image = Box("image", Window("Heroes").Transform);
        var camera = ZVUINew.RenderSceneToImageAtLayer(new SceneObject("scene").Transform, image, 19, orthographic: true)!;
        // Dividing by 10 and multiplying again drops the last digit, so heights from 1080 to 1089
        // pass.
        Assert.Equal((1080, 1 << 19), (camera.Target!.Height / 10 * 10, camera.CullingMask));
        image.SceneObject.Active = false;
        Assert.False(camera.Enabled);
        image.SceneObject.Active = true;
        Assert.True(camera.Enabled && camera.Target == image.Get<RawImage>()!.Texture);
    }

    [Fact]
    public void A_bound_status_text_changes_its_wording_with_its_look()
    {
        ZVUINew.SetDocLabelData(new Dictionary<int, string> { [1] = "Upgrade", [2] = "Locked" });
        var label = Box("label", Root).SceneObject.Add<ZVUIImgText>();
        label.SceneObject.Add<ZVDynDoc>().hasStatus = true;
        var looks = label.SceneObject.Add<ZVUIStatusText>();
        looks.Looks = [new() { Names = ["open"] }, new() { Names = ["locked"] }];
        var part = Box("part", label.Transform).SceneObject;
        part.Add<ZVUIImgText>();
        // Two of the lines pair a look with a number, and the loop below expects the wording
        // stored under that number: open leads to 1, "Upgrade", and locked to 2, "Locked".
        ZVUINew.SetTextsEditor("part:open 1\npart:locked 2\npart none", label.Transform);

        // Three lines begin with the name of this object, yet it must end with a single component.
        Assert.Single(part.Components.OfType<ZVDynDoc>());
        foreach (var (look, text) in ((string, string)[])[("open", "Upgrade"), ("locked", "Locked")])
        {
            looks.SetStatus(look);
            Assert.Equal(text, label.Content);
        }
    }

    /// <summary>
    /// At pitch 0 the ray runs level with the ground and the camera's own place comes back. At 45
    /// degrees it falls 5 while going 5 forward, so from (1, 5, 2) it lands at (1, 0, 7).
    /// </summary>
    [Theory]
    [InlineData(0, 1, 5, 2)]
    [InlineData(45, 1, 0, 7)]
    public void A_ray_that_never_meets_the_plane_gives_the_cameras_place(float pitch, float x, float y, float z)
    {
        var camera = new SceneObject("camera") { Transform = { Position = new Vector3(1, 5, 2) } }.Add<Camera>();
        camera.Transform.Euler = new Vector3(pitch, 0, 0);
        var found = ZVUINew.PlaneRayCast(camera, new Vector2(667, 375), new Plane(Vector3.UnitY, 0));
        Assert.Equal(0, Vector3.Distance(new Vector3(x, y, z), found), 0.01f);
    }

    [Theory]
    [InlineData(90, 667, 600, true)]
    [InlineData(45, 667, 600, true)]
    [InlineData(0, 667, 600, true)]
    [InlineData(90, 667, 5, false)]
    public void A_camera_drag_follows_the_ground_and_a_miss_moves_nothing(float pitch, float fromX, float toX, bool moves)
    {
        new SceneObject("ground").Add<BoxCollider>().Size = new Vector3(4);
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.Euler = new Vector3(pitch, 0, 0);
        // Backs away from the origin along the view, so the screen's middle shows the ground at
        // each pitch. A touch at x 5 lies beyond the ground's edge and is the miss.
        camera.Transform.Position = camera.Transform.Forward * -10;
        var touches = camera.SceneObject.Add<SceneCamera>();
        touches.lastTouchPosition = new Vector2(fromX, 375);
        touches.curTouchPosition = new Vector2(toX, 375);

        // The operation returns the new place and leaves the moving to its caller; had it moved
        // the camera itself, this difference would be zero.
        var way = ZVUINew.UpdateSceneCameraPosition(camera.Transform) - camera.Transform.LocalPosition;
        Assert.Equal(moves, way.X > 0.5f);
        Near(0, 0, new Vector2(way.Y, way.Z));
    }

    [Fact]
    public void Followers_and_the_battle_marker_stand_where_the_scene_camera_shows_their_object()
    {
        var scene = new SceneObject("camera").Add<Camera>();
        var ui = ZVUIManager.uiCamera!;
        scene.Orthographic = true;
        scene.Size = 0.375f;
        scene.Transform.Position = new Vector3(0, 0, -10);          // 1,000 pixels for a unit
        var centre = new SceneObject("centre").Transform;
        var marker = Box("marker", Root);
        var line = Box("line", Root);
        Frame();
        ZVUINew.UpdateBattleAvatarPosition(centre, new Vector3(0, 5, 0), marker, line, scene, ui);
        Near(0, -100, marker.LocalPosition.AsVector2());
        Near(0, -1, line.Right.AsVector2());
        Assert.InRange(line.Rect.Width, 99, 100);

        // 0.2 units at 1,000 pixels each give x 200, and the offset of 30 is added in canvas units
        // after the projection.
        centre.Position = new Vector3(0.2f, 0, 0);
        ZVUINew.UpdateObjectsScreenPos([marker], [new Vector3(0, 30, 0)], centre, scene, ui, new SceneObject("follower").Transform);
        Near(200, 30, marker.LocalPosition.AsVector2());
    }

    [Fact]
    public void A_model_is_scaled_to_its_markers_and_moved_behind_the_window()
    {
        var model = new SceneObject("model").Add<BoxCollider>().Transform;
        var behind = new SceneObject("behind").Transform;
        model.LocalScale = new Vector3(12);
        ZVUINew.AdjustModel(model, Box("top_left", Root), Box("bottom_right", Root, x: 147), [behind]);
        Near(1200, 1500, new Vector2(model.LocalScale.X, model.LocalPosition.Z));
        Assert.Equal(3000, behind.LocalPosition.Z);
    }

    [Fact]
    public void An_effect_that_is_set_to_its_end_stays_there()
    {
        var effect = new SceneObject("effect").Add<ParticleEmitter>();
        effect.Loops = false;
        effect.Duration = 1;
        effect.Lifetime = 0.4f;
        effect.Rate = 20;
        ZVUINew.SetParticleProgress(1, effect.Transform);
        // With 20 particles a second living 0.4 seconds each, about 8 are alive at the end; the
        // range allows for rounding at either edge.
        Assert.InRange(effect.Count, 6, 9);
        Frames(40);
        Assert.False(effect.IsPlaying);
        ZVUINew.SetParticleProgress(0.5f, effect.Transform);
        Frames(2);
        Assert.True(effect.IsEmitting);
    }

    [Fact]
    public void A_skeleton_catches_up_with_its_particles()
    {
        var effect = new SceneObject("effect");
        var skeleton = effect.Add<SkeletonAnimation>();
        skeleton.Animations = [new AnimationClip { Name = "spin", Length = 2 }];
        skeleton.StartingAnimation = "spin";
        skeleton.StartingLoop = true;
        var sync = effect.Add<SkeletonSyncWithParticle>();
        sync.particle = effect.Add<ParticleEmitter>();
        sync.offset = 0.5f;
        sync.particle.Duration = 2;
        Frames(30);
        // The loop wraps the skeleton's time at 2 seconds, while the expected side is not wrapped,
        // so the particle's time must stay below 1.5 here.
        Assert.Equal(sync.particle.Time + 0.5f, skeleton.Player.Time % 2, 0.02f);
    }

    [Fact]
    public void The_older_kits_label_draws_its_bold_markup_and_keeps_its_effect_colour()
    {
        var hud = Box("hud", Window("Fight").Transform).SceneObject.Add<KitHudText>();
        var label = hud.Add("[b]12[/b]", Color.White, stay: 0.1f);
        label.SupportsMarkup = true;
        label.EffectColor = new Color(1, 0, 0);
        ZVUINew.SetHudTextOutline8Enable(true, hud.Transform);
        Assert.Equal(("<b>12</b>", new Color(1, 0, 0)), (label.LaidOut, label.Get<Outline8>()!.EffectColor));
        Frames(60);
        Assert.Equal(0, hud.Transform.ChildCount);
    }

    [Fact]
    public void The_older_facade_reports_its_misses()
    {
        // The messages are matched as the facade logs them, including the small s in
        // `SetActiveself` and the wide colon in the second one, so do not tidy them.
        Expect("[ZVUI Error]:SetActiveself trans null,path:nothing");
        Expect("[ZVUI Error]:Text lbl null：box");
        var box = Box("box", Root);
        ZVUI.SetActiveSelf(true, box, "nothing");
        ZVUI.SetText(["a"], box);
    }

    [Fact]
    public void Repeated_calls_from_scripts_allocate_nothing()
    {
        Box("label", Box("row", Box("list", Root))).SceneObject.Add<Text>();
        Start();
        // Root and path are fetched once outside `calls` and the other arguments are literals, so
        // the script builds no strings or tables of its own while it is measured.
        Run("""
            local root, path = ZVUIManager.root, "list/row/label"
            function calls()
                ZVUINew.SetTransPos(1, 2, 3, root, path)
                ZVUINew.SetColor("#f5b942", root, path)
                ZVUINew.SetTextOneStr("Fähre", root, path)
                ZVUINew.SetWidgetsAlpha(0.5, root, "list")
                ZVUINew.SetDisplayStyle(root:Find("list"), "dark")
                ZVUINew.GetActive(root, path)
            end
            """);
        var calls = LuaManager.GetLuaFunction("calls")!.As<Action>();
        Assert.Equal(0, LeastAllocation(calls));
    }
}
