using System.Numerics;
using Client.Story.Building;
using Client.Story.Graph;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.Story;

/// <summary>A grid of 12 by 10 with a small house (id 1) and a wide one (id 2), played by real pointer input.</summary>
public sealed class BuildingTests : StoryTest
{
    const string Ground = "s StartNode > ground; ground LoadResNode { 'ResPrefab': { 'template': 'ground' } } > surface n;" +
        "surface EventUINode { 'UIPrefab': { 'template': 'Story/ui/surface' } };";

    public BuildingTests()
    {
        var camera = new SceneObject("camera") { Tag = Tag.MainCamera }.Add<Camera>();
        camera.Orthographic = true;
        camera.Size = 8;
        foreach (var (name, x, y) in ((string, int, int)[])[("small", 2, 2), ("wide", 3, 1)])
            Stage.Write(name + ".template.json", $$"""
                { 'name': '{{name}}', 'layer': 'StoryGameObject', 'BoxCollider': { 'Size': [3, 0.1, 3] }, 'SceneEventListener2': { 'xSize': {{x}}, 'ySize': {{y}}, 'BuildingId': 7 },
                  'children': [{ 'name': 'OperationUIRoot' }] }
                """);
        Stage.Write("popup.template.json", """
            { 'name': 'popup', 'template': 'panel', 'Image': {}, 'CommonBuildingUI': { 'BtnConfirm': 'yes', 'BtnRefuse': 'no' }, 'children': [
              { 'name': 'yes', 'RectTransform': { 'AnchoredPosition': [600, 300] }, 'Image': {} }, { 'name': 'no', 'RectTransform': { 'AnchoredPosition': [-600, 300] }, 'Image': {} }] }
            """);
        Stage.Write("slow.template.json", """
            { 'template': 'popup', 'Animator': { 'Controller': 'slow' }, 'CommonBuildingUI': { 'AnimationName': 'go', 'AnimationDuration': 1 } }
            """);
        Stage.Write("slow.controller.json", "{ 'Layers': [{ 'States': [{ 'Name': 'rest' }, { 'Name': 'go' }] }] }");
        Stage.Write("ground.template.json", """
            { 'name': 'ground', 'SLG_Ground': { 'GroundWidth': 12, 'GroundHeight': 10, 'BuildingRoot': '.', 'StartPosition': [6, 20, -15], 'StartRotation': [45, 0, 0],
                'canDragCamera': true, 'ViewLeftBotton': [5, 4], 'ViewRightUp': [7, 6], 'CommonBuildBuildUI': { 'template': 'popup' },
                'CommonBuildUpLevelUI': { 'template': 'popup' }, 'CommonBuildDestoryUI': { 'template': 'popup' } },
              'children': [{ 'name': 'cell_root', 'MeshFilter': {}, 'MeshRenderer': {} },
                { 'template': 'small', 'SceneEventListener2': { 'BuildingId': 1, 'CenterPos': [2, 2] } },
                { 'template': 'wide', 'SceneEventListener2': { 'BuildingId': 2, 'CenterPos': [9.3, 2.8] } }] }
            """);
    }

    const string Small = "1,1 1,2 2,1 2,2", Wide = "8,2 9,2 10,2";

    static string Occupied
    {
        get
        {
            var cells = SLG_GameMgr.GetInstance().CellData;
            return string.Join(' ',
                from x in Enumerable.Range(0, 12)
                from y in Enumerable.Range(0, 10)
                where cells[x, y] == CellType.CantBuild
                select $"{x},{y}");
        }
    }

    static bool CanConfirm => StoryGameMgr.Instance!.uiRoot!.Require<Image>("popup(Clone)/yes").RaycastTarget;

    static void Confirm() => Tap(600, 300);

    /// <summary>Drags from one point of the ground to another; without a second point it clicks.</summary>
    static void Drag(float x, float z, float? toX = null, float? toZ = null)
    {
        var from = Camera.Main!.WorldToScreen(new Vector3(x, 0, z));
        var to = Camera.Main.WorldToScreen(new Vector3(toX ?? x, 0, toZ ?? z));
        foreach (var (kind, at) in ((InputKind, Vector3)[])[(InputKind.ButtonDown, from), (InputKind.Move, to), (InputKind.ButtonUp, to)])
        {
            Input.Post(InputEvent.Mouse(kind, at.X, at.Y));
            Frames(2);
        }
    }

    [Theory]
    [InlineData("small", 0, 6, "4,6 4,7 5,6 5,7")]
    [InlineData("wide", 0.5f, 6.5f, "4,7 5,7 6,7")]
    public void A_building_takes_cells_only_where_it_is_confirmed(string template, float x, float z, string cells)
    {
        Play(Ground
            + $"n SLG_BuildNode {{ 'BuildPrefab': {{ 'template': '{template}' }}, 'BuildPos': [0, 6], 'SendEvents': ['built'] }} "
            + "> BuildSuccess=yes > BuildFail=n;"
            + "yes SLG_EventNode { 'EnterEvents': ['built'] }");
        Assert.False(CanConfirm);           // it sticks out of the grid
        Drag(x, z, 2.3f, 2.3f);
        Assert.False(CanConfirm);
        Tap(-600, 300);
        Assert.Equal(($"{Small} {Wide}", "ground surface n"), (Occupied, Stage.Order));

        Drag(x, z, 5.3f, 7.8f);
        Confirm();
        Assert.Equal(($"{Small} {cells} {Wide}", "ground surface n n yes"), (Occupied, Stage.Order));
        Assert.False(Scene.Find("cell_root")!.Get<MeshRenderer>()!.Enabled);
    }

    [Fact]
    public void A_new_building_cannot_be_dragged_off_the_grid()
    {
        Play(Ground + "n SLG_BuildNode { 'BuildPrefab': { 'template': 'small' }, 'BuildPos': [5, 6] }");
        Drag(5, 6, 900, -900);
        Assert.True(CanConfirm);
        Drag(11, 1, -900, 900);
        Confirm();
        Assert.Equal($"0,8 0,9 1,1 1,2 1,8 1,9 2,1 2,2 {Wide}", Occupied);
    }

    [Fact]
    public void A_building_does_not_fit_onto_those_that_come_with_its_ground()
    {
        Play(Ground + "n SLG_BuildNode { 'BuildPrefab': { 'template': 'small' }, 'BuildPos': [3, 2] }");
        Assert.False(CanConfirm);
    }

    [Fact]
    public void Combining_upgrading_and_demolishing_leave_the_cells_of_the_standing_buildings()
    {
        Play(Ground
            + "n SLG_CombineNode { 'TargetId1': 1, 'TargetId2': 2, 'CombineNewPrefab': { 'template': 'small' }, 'NewBuildId': 3 } > up;"
            + "up SLG_UpLevelNode { 'TargetId': 3, 'AnimationDuration': 1, 'TargetNewPrefab': { 'template': 'wide' } } > gone; "
            + "gone SLG_EventNode { 'EnterEvents': ['拆除:7'] }");
        Drag(2, 2, 5.2f, 6.2f);
        Assert.Equal(($"{Small} {Wide}", new Vector3(2, 0, 2)), (Occupied, Scene.Find("small")!.Transform.Position));
        Drag(2, 2, 9.2f, 2.2f);
        Frames(2);
        Assert.Equal("8,1 8,2 9,1 9,2", Occupied);

        Drag(9, 2);
        Confirm();
        Assert.Equal("up", StoryStage.Running);
        Frames(6, 0.2);
        Assert.Equal((Wide, "gone"), (Occupied, StoryStage.Running));

        SLG_GameMgr.GetInstance().GetObjectById(7)!.Get<SceneEventListener2>()!.SetCurOperation(OperationType.拆除);
        Drag(9.5f, 2.5f);
        Confirm();
        Assert.Equal(("", ""), (Occupied, StoryStage.Running));
    }

    [Theory]
    [InlineData("SLG_BuildNode { 'BuildPrefab': { 'template': 'small' }, 'BuildPos': [6, 6] }", false)]
    [InlineData("SLG_UpLevelNode { 'TargetId': 1 }", true)]
    [InlineData("SLG_GuideNode { 'TargetId': 1, 'GuidePrefab': { 'template': 'Story/ui/press_hint' } }", false)]
    [InlineData("SLG_ForceGuideNode { 'GuidePrefab': { 'template': 'Story/ui/briefing' } }", false)]
    public void A_skip_removes_pop_ups_and_buildings(string node, bool opensAtAPress)
    {
        for (var play = 0; play < 2; play++)
        {
            Play($"{Ground} n {node}");
            if (opensAtAPress) Drag(2, 2);
            Assert.Equal((2, $"{Small} {Wide}"), (StoryGameMgr.Instance!.uiRoot!.ChildCount, Occupied));
            StoryGameMgr.Instance.Skip();
            StoryStage.AssertNothingIsLeft();
            Assert.Null(SLG_GameMgr.GetInstance().GetObjectById(1));
        }
    }

    [Fact]
    public void A_node_without_its_building_complains_once_and_takes_it_when_it_comes()
    {
        Expect("building is not in the scene");
        Play(Ground + "n SLG_BattleNode { 'TargetId': 7 }");
        Frames(20, 0.2);
        var late = Engine.Content.Resources.Load<SceneObject>("small")!.Copy();
        Frames(2);
        Assert.Equal(OperationType.战斗, late.Get<SceneEventListener2>()!.curOperation);
    }

    [Fact]
    public void A_palm_on_the_screen_makes_no_finger_drop_its_building()
    {
        Play(Ground + "n SLG_CombineNode { 'TargetId1': 1, 'TargetId2': 2, 'CombineNewPrefab': { 'template': 'small' }, 'NewBuildId': 3 }");
        Touch(InputKind.FingerDown, 1, 2, 2);
        Touch(InputKind.FingerDown, 2, 6, 8);
        Touch(InputKind.FingerMove, 1, 9.2f, 2.2f);
        Touch(InputKind.FingerUp, 2, 6, 8);
        Touch(InputKind.FingerUp, 1, 9.2f, 2.2f);
        Frames(2);
        Assert.Equal("8,1 8,2 9,1 9,2", Occupied);

        static void Touch(InputKind kind, long finger, float x, float z)
        {
            var at = Camera.Main!.WorldToScreen(new Vector3(x, 0, z));
            Input.Post(InputEvent.Finger(kind, finger, at.X, at.Y));
            Frames(2);
        }
    }

    [Fact]
    public void In_editor_mode_any_building_can_be_dragged_and_overlaps_are_marked()
    {
        var game = SLG_GameMgr.GetInstance();
        game.isEditorMode = true;
        Play(Ground + "n SLG_EventNode");
        Assert.Equal("", Occupied);
        Drag(2, 2, 8.2f, 2.2f);
        game.ShowGridOnEditorMode();
        Assert.Equal(("7,1 7,2 8,1 9,2 10,2", CellType.Invalid), (Occupied, game.CellData[8, 2]));
    }

    [Fact]
    public void A_pop_up_with_an_animation_confirms_after_it_and_ignores_a_refusal_meanwhile()
    {
        Play(Ground + "n SLG_WeakGuideNode { 'TargetId': 1, 'GuidePrefab': { 'template': 'slow' } }");
        Confirm();
        Tap(-600, 300);
        Assert.Equal("n", StoryStage.Running);
        Frames(6, 0.2);
        Assert.Equal("", StoryStage.Running);
    }

    [Fact]
    public void A_confirmed_building_cannot_be_dragged_onto_another_during_the_pop_ups_animation()
    {
        Stage.Write("slow_ground.template.json",
            "{ 'template': 'ground', 'SLG_Ground': { 'CommonBuildBuildUI': { 'template': 'slow' } } }");
        Play(Ground.Replace("'ground'", "'slow_ground'")
            + "n SLG_BuildNode { 'BuildPrefab': { 'template': 'small' }, 'BuildPos': [5, 7] }");
        Confirm();
        Drag(5, 7, 2.3f, 2.3f);
        Frames(6, 0.2);
        Assert.Equal($"{Small} 4,6 4,7 5,6 5,7 {Wide}", Occupied);
    }

    [Fact]
    public void The_camera_keeps_its_ground_point_when_it_turns_and_stops_at_the_bounds()
    {
        Play(Ground + "n SLG_EventNode");
        static Vector2 Middle() =>
            GroundCamera.ScreenToPlanePos(new Vector2(667, 375)) is var point ? new Vector2(point.X, point.Z) : default;
        foreach (var (key, yaw) in ((Key, float)[])[(Key.Q, 30), (Key.E, 0)])
        {
            Input.Post(InputEvent.Keys(InputKind.KeyDown, key));
            Frames(30);
            Input.Post(InputEvent.Keys(InputKind.KeyUp, key));
            Frame();
            Assert.Equal(MathF.Sin(float.DegreesToRadians(yaw)), -Camera.Main!.Transform.Right.Z, 0.001f);
            Near(6, 5, Middle());
        }
        Drag(6, 7, 6.5f, 7);
        Near(5.5f, 5, Middle());
        Drag(6, 8, 0, 0);
        Near(7, 6, Middle());
    }

    [Fact]
    public void A_skip_releases_the_building_that_was_to_be_combined()
    {
        Play(Ground + "n SLG_CombineNode { 'TargetId1': 1, 'TargetId2': 2 }");
        var building = SLG_GameMgr.GetInstance().GetObjectById(1)!.Get<SceneEventListener2>()!;
        Assert.Equal(OperationType.合成, building.curOperation);
        StoryGameMgr.Instance!.Skip();
        Assert.Equal(OperationType.无, building.curOperation);
    }

    [Fact]
    public void A_saved_place_rounds_halves_to_the_even_neighbour()
    {
        var scenery = new SceneObject("tree").Add<BuildingPosSetter>();
        scenery.Transform.LocalPosition = new Vector3(2.5f, 9, 3.5f);
        scenery.SavePosData();
        Assert.Equal(new Vector2(2, 4), scenery.CenterPos);
    }
}
