using System.Text.Json.Nodes;
using Client.App;
using Client.Diagnostics.Overlays;
using Client.Resources;
using Client.Tests.UI;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Immediate;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;
using Xunit;

namespace Client.Tests.Diagnostics;

public sealed class OverlayTests : UITest
{
    static T Show<T>() where T : Behaviour, new()
    {
        var overlay = new SceneObject("overlay").Add<T>();
        Frame();
        return overlay;
    }

    /// <summary>Sends mouse events at a point that counts from the top left, as the overlays do.</summary>
    static void Mouse(float x, float y, params InputKind[] kinds)
    {
        foreach (var kind in kinds) Input.Post(InputEvent.Mouse(kind, x, Screen.Height - y));
        Frames(3);
    }

    static void Click(float x, float y) => Mouse(x, y, InputKind.ButtonDown, InputKind.ButtonUp);

    [Theory]
    [InlineData("town", true), InlineData("../town", false)]
    public void Save_writes_the_call_counts_and_its_click_does_not_reach_the_button_behind(string name, bool isSaved)
    {
        var behind = Box("behind", Window("Test").Transform, 1334, 750).SceneObject;
        var clicks = 0;
        behind.Add<Image>();
        behind.Add<EventTrigger>().Bind(EventTriggerType.PointerClick).AddListener(_ => clicks++);
        Start();
        Show<ShowLuaCFuncCall>();
        Run("ZVUtil.GetEnvName() for i = 1, 3 do ShowFPS.GetInstance() end");

        Click(50, 125);
        Input.Post(InputEvent.Typed(name + "x"));
        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.Backspace));
        Frame();
        Assert.False(Input.KeyHeld(Key.Backspace));
        Click(50, 75);
        Assert.Equal(0, clicks);
        Click(150, 75);
        Assert.Equal(1, clicks);

        var file = AssetUpdateManager.GetAssetPath() + name + ".json";
        Assert.Equal(isSaved, File.Exists(file));
        if (!isSaved) return;
        var saved = JsonNode.Parse(File.ReadAllText(file))!;
        Assert.StartsWith("""{"ShowFPS.GetInstance":3,""", saved["total"]!.ToJsonString());
        Assert.Equal(1, (int)saved["total"]!["ZVUtil.GetEnvName"]!);
        Assert.Equal(saved["total"]!.ToJsonString(), Assert.Single(saved["frame_call"]!.AsObject()).Value!.ToJsonString());
    }

    [Fact]
    public void The_developer_window_opens_by_its_toggle_and_covers_the_game_wherever_it_is_dragged()
    {
        Show<GameInfo>();
        Assert.DoesNotContain("开发者面板", Gui.Texts);
        Click(15, 15);
        Assert.Contains("开发者面板", Gui.Texts);
        Assert.Equal((false, true), (Reaches(100, 300), Reaches(1100, 300)));

        Mouse(200, 200, InputKind.ButtonDown);
        Mouse(500, 200, InputKind.Move, InputKind.ButtonUp);
        Assert.Equal((true, false), (Reaches(100, 300), Reaches(1100, 300)));

        static bool Reaches(float x, float y)
        {
            Mouse(x, y, InputKind.ButtonDown);
            var isHeld = Input.ButtonHeld(0);
            Mouse(x, y, InputKind.ButtonUp);
            return isHeld;
        }
    }

    [Fact]
    public void The_frame_rates_are_measured_while_the_game_time_stands_still()
    {
        Engine.Frames.Clock.Scale = 0;
        ProfilerPanel.OpenProfile = true;
        Show<ShowFPS>();
        Show<ProfilerPanel>();
        Frames(40, 1.0 / 32);
        Assert.Contains("FPS:32.00 T:60", Gui.Texts);
        Assert.Contains("fps:32", Gui.Texts);
    }

    [Fact]
    public void Three_fingers_toggle_the_memory_panel_once_for_each_time_that_they_come_down()
    {
        Const.PROFILE_REPORT = true;
        MemoryDebugger.CreateInstance();
        foreach (var isShown in (bool[])[true, false])
        {
            foreach (var kind in (InputKind[])[InputKind.FingerDown, InputKind.FingerUp])
            {
                for (var finger = 0; finger < 3; finger++) Input.Post(InputEvent.Finger(kind, finger, 600, 300));
                Frames(4);
            }
            Assert.Equal(isShown, Scene.Find("MemoryDebugger")!.GetBelow<Text>()?.IsOn == true);
        }
    }

    [Fact]
    public void The_device_id_panel_fills_five_labels_and_closes()
    {
        var panel = Engine.Content.Resources.Load<SceneObject>("idfa_panel")!.Copy(Window("Test").Transform);
        var ids = panel.Add<ShowIDFA>();
        Frames(2);
        Assert.EndsWith(DeviceFacts.Id, ids.FindCom<Text>("id_1")!.Content);
        Assert.Equal("Has DeviceId In Keychain : False", ids.FindCom<Text>("id_5")!.Content);
        Tap(0, -120);
        Assert.False(panel.Active);
    }
}
