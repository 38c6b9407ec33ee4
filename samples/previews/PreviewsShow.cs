/*
 * Puts preview behaviours on pages, one shown at a time, and tries them with posted input. The
 * base class's Play runs Prepare, then Open, which copies the editor's template and calls
 * OnOpened; a headless run without a given project goes on to Try. Prepare has to finish first,
 * since it loads the lawn and writes the effects' templates. OnOpened ties dropdowns and toggles
 * to the behaviours, and ShowPage switches a page, its panel and the camera together by one shared
 * name. Try works through the same controls, so its checks cover that wiring too.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.Presentation;
using Client.Resources.Pools;
using Client.Tools.Editors.Previews;
using Engine;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// A page for each of the behaviours with which artists look at figures, effects and cameras. A headless run tries them all.
/// </summary>
sealed class PreviewsShow : EditorShow
{
    static readonly string[] s_clips = ["stand", "walk", "run", "attack", "cast", "hit", "die", "cheer", "work"];

    /// <summary>
    /// Stays beneath the editor's own root, while Control searches the "ui" part, which Open moves
    /// to the UI's root.
    /// </summary>
    Transform Pages => Editor.Find("pages")!;

    protected override IEnumerator Prepare()
    {
        var camera = Camera.Main!;
        camera.FieldOfView = 40;
        camera.Background = new Color(0.81f, 0.9f, 0.94f);
        // This pose lasts only until ShowPage ties the camera to a page's eye. The field of view
        // and the background aren't touched there.
        camera.Transform.Position = new Vector3(0, 10, 15);
        camera.Transform.Euler = new Vector3(30, 180, 0);

        // The lawn also keeps its bundle open, whose models the pages name.
        var isLoaded = false;
        ResMgr.LoadPrefab("ui/previews/previews", (_, _) => isLoaded = true, null, SceneObject, "lawn");
        yield return Wait.Until(() => isLoaded);
        yield return ListEffects();
    }

    /// <summary>Loads the battle's effects, and offers each as a template in the folder "Skill".</summary>
    static IEnumerator ListEffects()
    {
        FightGameLoading.LoadConfigByStaticFile();
        Const.IS_DOWNLOAD_FINISH = true;
        LayoutMgr.m_dicGameCreateMoudle.Clear();
        FightGameLoading.Start();
        // An empty dictionary would give an empty list of effects, for which TrueForAll below is
        // true at once, so that later wait couldn't stand in for this one.
        yield return Wait.Until(static () => ResInfosResource.GetResInfoDict().Count > 0);
        // ToList starts each load once. A lazy query would call LoadResource again whenever it is
        // gone through, in the wait and in the loop below.
        var effects = ResInfosResource.GetResInfoDict().Values.Where(static info =>
            info.strName.StartsWith("fx_", StringComparison.Ordinal))
            .Select(static info => ResourceFactory.Instance.LoadResource(info, null)!).ToList();
        yield return Wait.Until(() => effects.TrueForAll(static effect => effect.IsLoaded()));

        var folder = Directory.CreateDirectory(Path.Combine(Folders.Temporary, "previews", "Skill"));
        // Files of an earlier run would otherwise still be offered, even for effects that are
        // gone.
        foreach (var old in folder.GetFiles()) old.Delete();
        foreach (var name in effects.Select(static effect => effect.m_resInfo.strName))
        {
            // Searches the open bundles, so the effects must have loaded by now. First throws if
            // none of them holds the name.
            var bundle = AssetBundle.AllOpen.First(bundle => bundle.Contains(name, typeof(SceneObject)));
            var source = bundle.Name.Replace(AssetBundle.Ending, "");
            // Writes a small template that only refers to the real one: for the effect "fx_a" in
            // the bundle "b" it is { "template": "b:fx_a" }.
            File.WriteAllText(Path.Combine(folder.FullName, name + TemplateFile.Ending), $$"""{ "template": "{{source}}:{{name}}" }""");
        }
        // The parent is added rather than the folder itself, so "Skill" remains part of the
        // templates' path.
        BuiltIn.AddFolder(folder.Parent!.FullName);
    }

    protected override void OnOpened()
    {
        var cast = Pages.Require<AnimationPreview>("cast/figures");
        var sprites = Pages.Require<AnimationPreview>("sprites/figures");
        // The pages' names are the options, in the order of the children, so a new page appears
        // here without a change to the code.
        Offer("page", [.. Enumerable.Range(0, Pages.ChildCount).Select(i => Pages.Child(i).Name)], ShowPage);
        Offer("cast/clip", s_clips, cast.Switch3DAnim);
        Offer("sprites/clip", sprites.liststring, sprites.SwitchAnim);
        // Ticked before the handler is attached, so this doesn't set cast.isname; later changes
        // do. The first click in Try therefore unticks it.
        Control("cast/names").Get<Toggle>()!.Checked = true;
        Control("cast/names").Get<Toggle>()!.ValueChanged = isOn => cast.isname = isOn;
        Control("cast/texture").Get<Toggle>()!.ValueChanged = isOn => cast.isChangeTex = isOn;
        ShowPage("cast");
    }

    void Offer(string control, string[] options, Action<string> choose)
    {
        var list = Control(control).Get<Dropdown>()!;
        list.Options = [.. options];
        // The dropdown gives an index, which is looked up in the array that filled it, so both
        // must keep the same order.
        list.ValueChanged = index => choose(options[index]);
        list.RefreshShownValue();
    }

    void ShowPage(string name)
    {
        var camera = Camera.Main!.Transform;
        // The camera hangs beneath the old page's eye. Left there, it would become inactive
        // together with that page.
        camera.SetParent(null);
        foreach (var page in Enumerable.Range(0, Pages.ChildCount).Select(Pages.Child))
        {
            var isShown = page.Name == name;
            // Control throws if the panel has no part with the page's name, so each page needs
            // one.
            Control(page.Name).SceneObject.Active = isShown;
            page.SceneObject.Active = isShown;
        }
        // An eye that moves, such as the one with FlyCam, takes the camera along. The zero
        // position and identity rotation below place the camera exactly on the eye.
        camera.SetParent(Pages.Find(name + "/eye"));
        camera.LocalPosition = Vector3.Zero;
        camera.LocalRotation = Quaternion.Identity;
    }

    protected override IEnumerator Try()
    {
        yield return Choose("cast/clip", "cheer");
        yield return Click("cast/names");
        yield return Click("cast/texture");
        Check(Pages.Require<Animator>("cast/figures/chief/model").Current().Name == "cheer", "the whole cast played the chosen clip");
        // The label keeps its text and only its renderer is off, so both are checked.
        Check(Pages.Require<WorldText>("cast/figures/chief/name").Content == "chief"
            && !Pages.Require<MeshRenderer>("cast/figures/chief/name").Enabled, "the labels went");

        yield return Choose("page", "sprites");
        yield return Choose("sprites/clip", "walk_4");
        Check(Pages.Find("sprites")!.SceneObject.GetBelow<ZVSpriteAnimation>()!.GetPlayingAnimation() == "walk_4",
            "the sprite figure played the chosen clip");

        yield return Choose("page", "effects");
        var browser = Pages.Require<EffectPlayHandle>("effects");
        // Read before the clicks change CurSkill. Going back from the first effect must give a
        // name that sorts after it, which takes at least two effects.
        var first = browser.CurSkill!.Name;
        yield return Click("effects/previous");
        Check(string.CompareOrdinal(browser.CurSkill!.Name, first) > 0, "the browser wrapped to the last effect");
        yield return Click("effects/next");
        Check(browser.skill_name.Content == "技能名字:" + first, "the browser wrapped to the first effect");

        yield return Choose("page", "turret");
        yield return Wait.Seconds(4);
        // The quarry's position serves as the direction to it, which holds while the archer stands
        // at the origin. A dot product above 0.99 means less than about 8 degrees off.
        Check(Vector3.Dot(Pages.Find("turret/archer")!.Forward, Vector3.Normalize(Pages.Find("turret/round/quarry")!.Position)) > 0.99f,
            "the turret caught up with its target");

        yield return Choose("page", "flight");
        yield return Wait.Seconds(6);
        Check(Pages.Require<FlyCam>("flight/eye").currentWaypoint > 0, "the flight passed a waypoint");

        yield return TryDriving();

        yield return Choose("page", "footprint");
        // The pattern matches exactly four points, and the first must lie near the ground.
        Check(Pages.Require<LineRenderer>("footprint/small camera").Points is [var corner, _, _, _] && corner.Y < 1,
            "the footprint was drawn");

        yield return Choose("page", "test");
        yield return Hold(Key.A, 0.5);
        yield return Press(Key.Enter);
        // The alpha must be exactly 0 in the check, so this wait has to outlast the fade.
        yield return Wait.Seconds(2.1);
        Check(Pages.Find("test/baker")!.Position.Z > 0.5f && Control("test/disc").Get<Image>()!.Color.A == 0,
            "the test behaviour moved and faded its objects");
    }

    IEnumerator TryDriving()
    {
        yield return Choose("page", "drive");
        var figure = Pages.Find("drive/farmer")!;
        var camera = Camera.Main!.Transform;
        // Measured before the figure moves, as the distance that the camera must keep to within
        // 0.01.
        var distance = Vector3.Distance(figure.Position, camera.Position);
        yield return Hold(Key.W, 1);
        yield return Wait.Seconds(0.2);
        var reached = figure.Position;
        Check(reached.Z > 2 && MathF.Abs(Vector3.Distance(reached, camera.Position) - distance) < 0.01f,
            "the figure ran forwards, and the camera followed");

        yield return Press(Key.F);
        yield return Hold(Key.D, 0.2);
        // Compares for exact equality: D is held during the action, and even a tiny step would
        // fail.
        Check(figure.Position == reached, "the figure stood while it picked something up");
        // Lets the action end, since the stick is to move the figure again.
        yield return Wait.Seconds(1);
        // Hand.Drag goes the 80 pixels in five steps of 16, one a frame, so the figure has frames
        // in which to move before the button is let go.
        yield return Hand.Drag(Control("drive/stick"), new Vector2(80, 0));
        Check(figure.Position.X > reached.X, "the stick moved the figure afterwards");
    }

    static IEnumerator Hold(Key key, double seconds)
    {
        // The key counts as down until the second event, so a routine stopped in between would
        // leave it held. Nothing is awaited after the release; callers wait themselves if they
        // need its effect.
        Input.Post(InputEvent.Keys(InputKind.KeyDown, key));
        yield return Wait.Seconds(seconds);
        Input.Post(InputEvent.Keys(InputKind.KeyUp, key));
    }
}
