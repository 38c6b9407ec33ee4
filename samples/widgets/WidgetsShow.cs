using System.Collections;
using System.Numerics;
using Client.Resources.Pools;
using Client.UI.Framework;
using Client.UI.Framework.Older;
using Client.UI.Framework.Views;
using Client.UI.Kit;
using Client.UI.Kit.Bars;
using Client.UI.Widgets;
using Engine;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI;

namespace Samples;

/// <summary>
/// Runs widgets.lua, and opens two older windows at the key O. A headless run works every control and checks what it did.
/// </summary>
sealed class WidgetsShow : WindowShow
{
    const int SceneLayer = 30;

    Transform _window = null!;
    bool _showsOlder;

    Transform At(string path) => _window.Find(path)!;

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        RunScript("widgets");
        _window = ZVUIManager.GetViewTrans("Widgets")!;
        ShowLiveScene();
        if (!IsHeadless) yield break;
        yield return TryControls();
        yield return Reopen();
        yield return Press(Key.O);
        Check(UICameraManeger.GetInstance().GetUICameraByWindow("OldGift_uiwindow")?.Depth == 34,
            "the second older window has a camera above the first");
        Sample.End();
    }

    protected override void Step()
    {
        base.Step();
        if (Input.KeyDown(Key.O)) ToggleOlderWindows();
    }

    void ShowLiveScene()
    {
        var stage = new SceneObject("stage");
        ResMgr.LoadPrefab("ui/widgets/valley", null, null, stage);
        ZVUIUtils.SetLayer(stage, SceneLayer);
        Client.Presentation.Rendering.URPBaseCamera.GetInstance()!.GetCamera().CullingMask = 0;
        var camera = new SceneObject("eye", stage.Transform).Add<Camera>();
        camera.CullingMask = 1 << SceneLayer;
        camera.FieldOfView = 24;
        camera.Background = new Color(0.81f, 0.9f, 0.94f);
        camera.Transform.Position = new Vector3(-2, 6, -15);
        camera.Transform.Euler = new Vector3(13, 0, 0);
        At("pages/models/live").SceneObject.Add<ZVUISceneToImage>().RenderSceneToImage(camera, At("pages/models/live/scene"));
    }

    /// <summary>The script's window is hidden while they show.</summary>
    void ToggleOlderWindows()
    {
        _showsOlder = !_showsOlder;
        Backdrop.SceneObject.Active = !_showsOlder;
        _window.SceneObject.Active = !_showsOlder;
        if (!_showsOlder)
        {
            WindowManager.UnInit();
            return;
        }
        WindowManager.Init();
        OpenOlder("OldLevel").GetBelow<MyProgress>()!.InitProgress([100, 200, 400], 250);
        var gift = OpenOlder("OldGift");
        gift.GetBelow<MyOffsetProgress>()!.InitProgress([1000, 2500, 5000], 3000);
        var effect = gift.Add<MyFontAnimation>();
        effect.Init(gift.GetBelow<KitLabel>(), 32, 56, 0.3f, ["Wood", "Stone", "Gold", "Wood", "Stone", "250 gold"], 1);
        effect.Play();
    }

    static SceneObject OpenOlder(string plugin)
    {
        var window = WindowManager.GetPluginTrans(plugin, true, null)!;
        var record = UICameraManeger.GetInstance().GetCamera(window, true, 0);
        UICameraManeger.SetUILayerDepth(window, record.m_camera!.SceneObject, record);
        window.SceneObject.Active = true;
        return window.SceneObject;
    }

    IEnumerator Turn(string page)
    {
        yield return Click(At("buttons/" + page));
        yield return Wait.Seconds(0.5);
        Check(At("pages/" + page).Get<CanvasGroup>()!.Alpha == 1, $"the page '{page}' has faded in");
    }

    IEnumerator TryControls()
    {
        yield return Wait.Seconds(0.1);
        foreach (var (name, way) in new (string, Vector2)[] { ("right", new(100, 0)), ("left", new(-100, 0)), ("up", new(0, 90)),
            ("down", new(0, -90)) })
        {
            yield return Drag(ScreenPoint(At("pages/sliders/" + name)), way);
            Check(Math.Abs(At("pages/sliders/" + name).Get<ZVUISlider>()!.Value - 0.75f) < 0.01f,
                $"the slider '{name}' stands at three quarters");
        }

        yield return Turn("rewards");
        yield return Click(At("pages/rewards/[2]slot"));
        Check(At("pages/rewards/[2]slot").Find("hero") != null, "a click changed the slot's kind");

        yield return Turn("models");
        var figure = At("pages/models/archer").Child(0);
        var before = figure.Rotation;
        yield return Drag(ScreenPoint(At("pages/models/first")), new Vector2(100, 0));
        Check(figure.Rotation != before, "the archer has turned");

        yield return Turn("chest");
        yield return Click(At("pages/chest/btn_chest"));
        yield return Wait.Seconds(0.7);
        Check(At("pages/chest/btn_chest/lid").LocalEuler.Z > 50 && At("pages/chest/sparks").ChildCount > 0,
            "the chest is open and sparkles");

        yield return Turn("joysticks");
        foreach (var (stick, dot) in new[] { ("move/JoyStick", "move_dot"), ("aim", "aim_dot") })
        {
            var moved = false;
            var start = At("pages/joysticks/" + dot).LocalPosition.X;
            for (var hand = Hand.Drag(At("pages/joysticks/" + stick),
                new Vector2(200, 0)); hand.MoveNext(); moved |= At("pages/joysticks/" + dot).LocalPosition.X > start + 100)
                yield return null;
            yield return Wait.Seconds(0.1);
            Check(moved, $"the joystick '{stick}' steered its dot");
        }
    }

    IEnumerator Reopen()
    {
        _window.Require<ViewBase>().SetAdaptLayerShow(_window, isShow: true);            // the first opening, which the widgets ignore
        var before = Views();
        for (var i = 0; i < 40; i++)
        {
            _window.Require<ViewBase>().SetAdaptLayerShow(_window, isShow: i % 2 == 1);
            yield return null;
        }
        Check(Views() == before, "reopening the window added no camera and no texture");

        static (int Cameras, int Textures) Views()
        {
            var cameras = new List<Camera>();
            foreach (var root in Scene.Roots) root.SceneObject.GetAllBelow(cameras, activeOnly: false);
            return (cameras.Count, cameras.Where(camera => camera.Target != null).DistinctBy(camera => camera.Target).Count());
        }
    }
}
