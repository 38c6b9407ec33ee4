/*
 * Runs Lua snippets against `ZVUINew` and compares what the stage shows afterwards with text
 * written in the test data. The constructor builds the stage through `Keep`, starts the scripts
 * and then hands the stored Transforms to Lua as globals, so an object must be kept before that
 * last loop to be visible there. Each theory row holds a call, its probes and the expected text;
 * `Run` executes the call and `Read` joins the probed values into one string. The first theory
 * samples a tween at three moments, the second looks once, a frame after the call.
 */
using System.Globalization;
using System.Numerics;
using Client.Resources.Pools;
using Client.Script;
using Client.UI.Framework.Views;
using Client.UI.Kit;
using Client.UI.Kit.Tweeners;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI.Facade;

/// <summary>
/// Calls of the facade from a script, on a small stage whose objects are globals. UI is ZVUINew. A probe such as "box Image.Color.A" reads
/// a component's member, which scripts may not see; one that begins with "=" is a Lua expression. Commas separate probes.
/// </summary>
public sealed class FacadeCallTests : UITest
{
    /// <summary>
    /// The key serves twice: as the first word of a probe in `Read` and as the name of the Lua
    /// global.
    /// </summary>
    readonly Dictionary<string, SceneObject> _stage = [];

    /// <summary>
    /// xUnit makes a new instance for each row, so a row may destroy or repaint the stage without
    /// undoing it. The sizes, colours and child order chosen here are built into the expected texts
    /// below; changing one changes those.
    /// </summary>
    public FacadeCallTests()
    {
        var page = Keep(Window("Shop").SceneObject.Add<ViewBaseLua>().Transform, "page").Transform;
        var box = Keep(Box("box", page));
        box.Add<Image>().Color = Color.White.WithAlpha(0.2f);
        // The padding shows in the `UpdateChatInputSize` row: 45.9 is cut to 45, and 45 + 5 + 7
        // gives the box its height of 57.
        box.Add<ZVUILayout>().padding = new Border { top = 5, bottom = 7 };
        Keep(Box("label", box.Transform, 80, 20)).Add<ZVUIImgText>();
        // Inactive, so that rows can tell the calls that reach hidden children from those that
        // pass them by: `TweenAllRawImageAlpha` changes this image, `TweenColorRecursion` leaves
        // its red at 1.
        Keep(Box("raw", box.Transform, x: 100)).Add<RawImage>().SceneObject.Active = false;

        var button = Keep(Box("button", page));
        button.Add<KitLabel>().SceneObject.Add<BoxCollider>().SceneObject.Add<RestoreGrayColor>();
        // Disabled, so that it does not play by itself over the alpha that the `SetFade` row
        // reads. The `DestroyAllUITweener` row also shows that a disabled tweener is removed.
        button.Add<KitTweenAlpha>().Enabled = false;
        var panel = Keep(Box("panel", page));
        panel.Add<KitPanel>();
        // This tweener stays enabled and runs from white to black on its own. With the curve 0, 1,
        // 0 of the last tween row, the value 1 at the middle means `To`, hence red 1, then 0, then
        // 1.
        Keep(Box("tinted", panel.Transform)).Add<Image>().SceneObject.Add<KitTweenColor>().To = Color.Black;

        var world = Keep(new SceneObject("world") { Transform = { Position = new Vector3(0, 0, 50) } }.Transform).Transform;
        // Must stay the first child of `world`, because `SetFirstChildRenderOrder` is expected to
        // give the 9 to this renderer and not to `sprite`.
        Keep(new SceneObject("unseen", world) { Active = false }.Transform).Add<SpriteRenderer>();
        Keep(new SceneObject("sprite", world).Transform).Add<SpriteRenderer>();
        Keep(new SceneObject("eye", world).Transform).Add<Camera>();
        // The collider's near face is half a unit before its centre, so a ray from `world` along z
        // hits at 5 - 0.5 = 4.5. As `world` itself stands at z 50, a hit in world space would read
        // 54.5 instead.
        Keep(new SceneObject("rock", world) { Transform = { LocalPosition = new Vector3(0, 0, 5) } }.Transform).Add<BoxCollider>();

        ResMgr.Init();
        Allow("curve_move_cuver load failed");          // without this download, a flight has no easing
        Start();
        // The chunk defines `UI` and `get` as globals and returns a function that stores a value
        // under a name in `_G`. That function is the first result, which the loop below calls for
        // each kept object.
        var keep = LuaManager.GameLua!.Run(
            "UI = ZVUINew function get(t, kind) return UI.GetComponent(kind, t) end return function(name, t) _G[name] = t end", "stage");
        foreach (var (name, item) in _stage) ((LuaFunction)keep[0]!).Call(name, item.Transform);
    }

    /// <summary>
    /// Stores under the object's own name unless another is given, and returns the SceneObject so
    /// that components can be added in the same statement. A name used twice keeps the later
    /// object.
    /// </summary>
    SceneObject Keep(Transform trans, string? name = null) => _stage[name ?? trans.Name] = trans.SceneObject;

    /// <summary>
    /// Splits at a comma followed by a space, so a Lua probe with several arguments must leave that
    /// space out, as `get(box,'ZVUILayout')` does.
    /// </summary>
    string Read(string probes) => string.Join(", ", probes.Split(", ").Select(probe =>
    {
        // Lua results are not rounded or reformatted here, which is why a float is expected as
        // 200.0 and a truth value in lower case.
        if (probe.StartsWith('=')) return Eval(probe[1..]);
        var names = probe.Split(' ', '.');
        object? value = _stage[names[0]].Get(names[1]);
        // Looks for a property first and a field second. A missing or destroyed component stays
        // null through the loop and ends as "none", while a name that is neither property nor
        // field throws.
        foreach (var name in names[2..])
            value = value?.GetType().GetProperty(name)?.GetValue(value) ?? value?.GetType().GetField(name)!.GetValue(value);
        // Vectors are formattable too; their inner commas are removed so that <1, 2> becomes <1 2>
        // and cannot be taken for two probes. Enums are kept out because they reject a numeric
        // format.
        return value is IFormattable number and not Enum
            ? number.ToString("0.##", CultureInfo.InvariantCulture).Replace(", ", " ")
            : value?.ToString() ?? "none";
    }));

    /// <summary>
    /// The middle value reveals the ease. A linear tween from 0 to 1 reads 0.5 there, while a row
    /// such as 1 &gt; 0.25 &gt; 0 is already three quarters done, as 1 - (1 - 0.5)² = 0.75.
    /// </summary>
    [Theory]
    [InlineData("UI.TweenTransAlpha(box, 0.2, 0.6, 1, 1, false)", "box CanvasGroup.Alpha", "0.2 > 0.4 > 0.6")]
    [InlineData("UI.TweenTransAlpha(box, 0, 1, 1)", "box CanvasGroup.Alpha", "0 > 0.5 > 1")]
    [InlineData("UI.SetAllWidgetsAlpha(box, 0.6) UI.TweenTransAlpha(box, 0.2, 1)", "box CanvasGroup.Alpha", "0.2 > 0.4 > 0.6")]
    [InlineData("UI.TweenAllWidgetAlpha(box, 1, 0)", "box CanvasGroup.Alpha", "1 > 0.25 > 0")]
    [InlineData("UI.TweenViewFadeIn(get(page, 'ViewBase'), 0, 1, 1, 1)", "page CanvasGroup.Alpha", "0 > 0.5 > 1")]
    [InlineData("UI.TweenPanelAlpha(0, 0.5, box):SetLoops(2, true)", "box CanvasGroup.Alpha", "1 > 0 > 1")]
    [InlineData("UI.TweenAllRawImageAlpha(box, 0, 1)", "raw RawImage.Color.A", "1 > 0.25 > 0")]
    [InlineData("UI.TweenColorGeneric(box, Color(0, 0, 0, 1), Color(1, 0, 0, 1), 1, 1)", "box Image.Color.R", "0 > 0.5 > 1")]
    [InlineData("UI.TweenColorRecursion(box, Color(0, 0, 0, 1), Color(1, 0, 0, 1), 1, 1)", "label Text.Color.R, raw RawImage.Color.R",
        "0, 1 > 0.5, 1 > 1, 1")]
    [InlineData("UI.DOTextureColor(box, '#00ffff', 1)", "box Image.Color.R", "1 > 0.25 > 0")]
    [InlineData("UI.TweenBeginChatNewMessage(box, 0.5)", "box Image.Color.A", "0.2 > 1 > 0.2")]
    [InlineData("UI.TweenBeginChatNewMessage(box, 0.5) UI.TweenEndChatNewMessage(box)", "box Image.Color.A", "0.2 > 0.2 > 0.2")]
    [InlineData("UI.DOFade(get(sprite, 'SpriteRenderer'), 1, 1, true)", "sprite SpriteRenderer.Color.A", "0 > 0.75 > 1")]
    [InlineData("UI.DOColor(get(sprite, 'SpriteRenderer'), Color(0, 0, 0, 1), 1)", "sprite SpriteRenderer.Color.R", "1 > 0.25 > 0")]
    [InlineData("UI.BeginTweenSpriteRendererAlpha(world, 0, 1)", "sprite SpriteRenderer.Color.A, unseen SpriteRenderer.Color.A",
        "1, 1 > 0.25, 1 > 0, 1")]
    [InlineData("UI.TweenSpriteRendererAlphaWithDelay(world, 0.2, 1, 0.5, 0.5)", "sprite SpriteRenderer.Color.A", "0.2 > 0.2 > 1")]
    [InlineData("UI.TweenLongNumber(label, 1 << 40, (1 << 40) + 10, 1, 1, function(v) n = v - (1 << 40) end, function() done = n end)",
        "=n, =done", "nil, nil > 5, nil > 10, 10")]
    [InlineData("UI.TweenLabel(label.SceneObject, 1, 9, 2, 0.9)", "label Text.Content", "1 > 6 > 9")]
    [InlineData("UI.StartCurveMove(rock, { Vector3(0, 0, 0), Vector3(2, 4, 0), Vector3(4, 0, 0) }, 0.9, function() done = true end)",
        "=rock.LocalPosition.X // 1, =done", "0.0, nil > 2.0, nil > 4.0, true")]
    [InlineData("for _, on in ipairs { true, false, true } do UI.CreateOrDestroytween(box, on) end", "box Transform.LocalScale.X",
        "1 > 1.05 > 1.1")]
    [InlineData("UI.SetFade(page, true, 1)", "button KitLabel.Color.A", "1 > 0.5 > 1")]
    [InlineData("UI.SetUITweenerAnimationCurve(get(tinted, 'KitTweenColor'), { 0, 0.5, 1 }, { 0, 1, 0 }, { 0, 0, 0 }, { 0, 0, 0 })",
        "tinted Image.Color.R", "1 > 0 > 1")]
    public void A_tween_shows_these_values_at_once_and_after_half_and_a_whole_second(string call, string probes, string expected)
    {
        Run(call);
        // Read before any frame passes, so the first value is what the call itself sets or leaves.
        var seen = new List<string> { Read(probes) };
        for (var half = 0; half < 2; half++)
        {
            // Four steps of 0.125 make half a second exactly, since 0.125 has no rounding error in
            // binary.
            Frames(4, seconds: 0.125);
            seen.Add(Read(probes));
        }
        Assert.Equal(expected, string.Join(" > ", seen));
    }

    /// <summary>
    /// The padding rows follow from a box of 100 by 100. A collider of 120 by 60 reaches 10 further
    /// at each side and 20 less above and below, hence &lt;-10 20 -10 20&gt;; a centre moved by 5
    /// turns the side values -10 and -10 into -5 and -15.
    /// </summary>
    [Theory]
    [InlineData("UI.SetChild(world.SceneObject, raw.SceneObject)", "=raw.Parent.Name, raw Transform.LocalPosition", "world, <0 0 0>")]
    [InlineData("UI.SetTextOneStr(7, label) first = UI.GetText(label) UI.SetText({ 2.5 }, label)", "=first, label Text.Content", "7, 2.5")]
    [InlineData("child = UI.AddChild(box)", "=child.Parent.Name, =child.LocalScale.Z, =UI.GetWidgetSize(child).X", "box, 0.0, 0.0")]
    [InlineData("UI.DestroyChildrenWhenFrameEnd(box.SceneObject) before = box.ChildCount", "=before, box Transform.ChildCount", "2, 0")]
    [InlineData("UI.DestroyAllTweenColor(page)", "tinted KitTweenColor, button KitTweenAlpha.Duration", "none, 1")]
    [InlineData("UI.DestroyAllUITweener(page)", "tinted KitTweenColor, button KitTweenAlpha", "none, none")]
    [InlineData("UI.SetBoxColliderSize(120, 60, box)", "box Image.RaycastPadding", "<-10 20 -10 20>")]
    [InlineData("UI.SetBoxColliderSizeCenter(Vector2(5, 1), Vector2(120, 100), box)", "box Image.RaycastPadding", "<-5 1 -15 -1>")]
    [InlineData("UI.SetBoxColliderSize(120, 60, button) UI.FixBlockBtn(button)", "button BoxCollider.Size, button RigidBody.IsKinematic",
        "<120 60 10>, True")]
    [InlineData("UI.SetBtnGray(page, true)", "button KitLabel.Color.R, button BoxCollider.Enabled", "0.78, False")]
    [InlineData("UI.SetBtnGray(page, true) UI.SetBtnGray(page, false)", "button KitLabel.Color.R, button BoxCollider.Enabled", "1, True")]
    [InlineData("UI.SetPanelClipOffset(Vector2(30, 0), panel) UI.SetPanelClipOffset(Vector2(20, 0), panel)",
        "panel Transform.LocalPosition.X, tinted Transform.LocalPosition.X", "20, -20")]
    [InlineData("UI.UpdateChatInputSize(box, 50, 45.9)", "label RectTransform.Rect.Height, box RectTransform.Rect.Height", "50, 57")]
    [InlineData("get(box, 'ZVUILayout').padding.left = 3.7", "=get(box,'ZVUILayout').padding.left == 3", "true")]
    [InlineData("UI.SetWidgetSize(120.9, 60.5, box)", "box RectTransform.Rect.Width, box RectTransform.Rect.Height", "120, 60")]
    [InlineData("UI.SetSpriteRendererSize(-1, 2.5, world, 'sprite')", "sprite SpriteRenderer.Size", "<1 2>")]
    [InlineData("UI.SetUISceneLayer(world, get(eye, 'Camera'))",
        "=get(eye,'Camera').CullingMask == 1 << UI.GetLayerByName('UI_19'), =unseen.SceneObject.Layer == UI.GetUISceneLayer()",
        "true, true")]
    [InlineData("UI.SetActiveSelf(false, world) UI.SetSpriteRendererAlpha(world, 0.5)", "sprite SpriteRenderer.Color.A", "1")]
    [InlineData("UI.SetFirstChildRenderOrder(world, 9)", "unseen SpriteRenderer.SortingOrder, sprite SpriteRenderer.SortingOrder", "9, 0")]
    [InlineData("UI.SetListRenderLayerOrder({ 1, 1 }, { 4, 7 }, { world, world }, { '', 'unseen' })",
        "unseen SpriteRenderer.SortingOrder, sprite SpriteRenderer.SortingOrder", "7, 5")]
    [InlineData("bounds = UI.CalculateRelativeWidgetBounds(box)", "=bounds.Size.X, =UI.CalculateBounds(raw).Center.X", "200.0, 100.0")]
    [InlineData("hit = UI.GetRayCastLocalPoint(get(eye, 'Camera'), Vector2(667, 375))", "=('%.1f'):format(hit.Z)", "4.5")]
    [InlineData("hits = UI.GetRaycastHitList(get(eye, 'Camera'), Vector3(667, 375, 0))", "=hits.Length, =hits[0].Collider.Name", "1, rock")]
    [InlineData("hit = UI.GetRayCastHitListVector(world.Position, Vector3(0, 0, 9))", "=hit.Distance", "4.5")]
    [InlineData("UI.SetShader('Models/Unlit', world, nil, true)",
        "sprite SpriteRenderer.SharedMaterial.Shader.Name, unseen SpriteRenderer.SharedMaterial.Name", "Models/Unlit, Sprites-Default")]
    [InlineData("UI.ReplaceShader(world, 'Sprites', 'Models/Unlit', true)", "unseen SpriteRenderer.SharedMaterial.Shader.Name",
        "Models/Unlit")]
    [InlineData("found = UI.Matches('a12 b345', '[0-9]*')", "=found.Count, =found[1]", "2, 345")]
    [InlineData("range = UI.ScaleMinMaxCurve(MinMax(1, 2), 3)", "=range.Max", "6.0")]
    public void A_call_has_this_effect(string call, string probes, string expected)
    {
        Run(call);
        // Work put off to the end of the frame is done after this: `DestroyChildrenWhenFrameEnd`
        // still counts 2 children within the call and 0 here.
        Frame();
        Assert.Equal(expected, Read(probes));
    }
}
