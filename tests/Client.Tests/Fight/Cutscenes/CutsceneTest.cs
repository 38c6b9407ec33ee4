using System.Numerics;
using Client.App;
using Client.Presentation.Rendering;
using Client.Tests.Fight.Core;
using Client.UI.Framework;
using Engine;
using Engine.Animating.Timelines;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Meshes;
using ZorvGame;

namespace Client.Tests.Fight.Cutscenes;

/// <summary>
/// A fight game with the real panels of talk, subtitles and guides, and one small timeline of two seconds under many ids.
/// </summary>
public abstract class CutsceneTest : FightTest
{
    protected const int Boss = 7, Speaker = 62, Music = 63, Button = 993;

    /// <summary>Timelines: one that binds the boss, one without bindings, one that creates its monster, and one without a player.</summary>
    protected const int Bound = 1, Free = 2, Creating = 3, Broken = 4;

    const string Stage = """
        { "name": "tl_stage", "TimelinePlayer": { "Timeline": "show", "Holds": true }, "children": [
          { "name": "camera", "Camera": { "IsOverlay": true } }, { "name": "cart" }, { "name": "high" }, { "name": "PhoneGuide", "active": false },
          { "name": "door", "Animator": { "Controller": "door" } },
          { "name": "EventPosRoot", "children": [{ "name": "pos1", "Transform": { "LocalPosition": [0, 1, 10] } }] } ] }
        """;

    protected readonly List<string> Notices = [];

    protected CutsceneTest()
    {
        foreach (var (id, name) in new[] { (116, "panel_subtitle"), (999, "panel_chat"), (Button, "panel_guide_button") })
        {
            CopyPanel(name, name);
            AddResource(id, name);
        }
        CopyPanel("panel_guide_overlay", "panel_guide");
        // For the packer's check; the client has the real ones.
        WriteContent("resources/fight/guide/pointer.template.json", "{}");
        WriteContent("resources/fight/guide/tips.template.json", "{}");
        AddStage(60, "tl_stage", 2);
        AddStage(61, "tl_long", 50);
        WriteBundle("fightgame", "fightgame/c_speaker", content: """{ "name": "c_speaker", "RectTransform": {}, "SkeletonGraphic": {} }""");
        WriteBundle("fightgame", "fightgame/snd_tune", "snd_tune.sound.json", """{ "instruments": { "a": { "wave": "sine" } }, "lines": [{ "instrument": "a", "step": 0.1, "notes": "C4" }] }""");
        AddResource(Speaker, "c_speaker");
        AddResource(Music, "snd_tune");
        Table("CsvSoundCfg", $"csvId,type,ResourceID,Loop\n{Music},3,{Music},1");
        Table("CsvMonsterCfg", $"ID,Type,VolRatio,lCamp,lMaxHp,IsBoss,nNpcModelID\n{Boss},1,1,2,100,1,{Plain}");
        Table("CsvBossInfoCfg", $"Index\n{Boss}");
        Table("CsvGameShotCfg", "StageId,WaveId,CompleteContionalId\n1,1,100");
        Table("CsvTextInfoCfg", "Index,DocIndex,FieldIndex,TextIndex\n1,1,1,1\n2,1,1,2");
        Table("CsvChatCfg",
            "Index,NameStrIndex,ChatStrIndex,SoundId,CharacterPosX,AriseDir,CharacterRes,PlaySpeed\n"
                + $"1,1,2,-1,300,0,{Speaker},100\n2,1,2,-1,0,0,0,100");
        Table("CsvGuideCfg", $"Index,DestroyTime\n{Button},3000");
        Table("CsvTimelineCfg", $"""
            Index,TimelineResId,Duration,Layer,EnterBlackMask,EnterHideHead,BGMParam,BindResId,BindingTrack,ParentPath,EndPos,EndChatIndex,FreshMonster,CamCullMask
            {Bound},60,0,-16,1,1,,,,,,0,1,65536
            -1,,,,,,,{Boss},boss,cart,3;4
            {Free},60,0,16
            {Creating},60,0,16,1,1,,,,,,0,0
            -1,,,,,,,{Boss},boss,cart
            {Broken},{Plain},0,16,1,1
            5,60,0,16,0,0,0:{Music}|1:{Music},,,,,1
            1017,60,0,16
            1027,61,-1,16
            1101,60,0,16
            12021,60,0,16
            """);
    }

    private protected static TimelineManager Manager => TimelineManager.Instance;

    protected static TimelinePlayer? Player => Manager.timeLineGo?.Get<TimelinePlayer>();

    protected static bool IsBattlePaused => GameServerManager.Instance.IsPause();

    /// <summary>The alpha of the black mask, or 0 while it is hidden.</summary>
    protected static float Blackness => Shown("VideoMask")?.Get<Image>()!.Color.A ?? 0;

    protected static int TimelineCameras => URPBaseCamera.GetInstance()!.GetCamera().Overlays.Count(camera =>
        camera is not null && !ReferenceEquals(camera, ZVUIManager.uiCamera));

    /// <summary>The object at this path below the UI's root, if it is active.</summary>
    protected static SceneObject? Shown(string path) =>
        GUIMgr.ms_UIRoot!.Find(path)?.SceneObject is { ActiveInHierarchy: true } found ? found : null;

    protected void Table(string name, string rows) => WriteContent($"fight/tables/{name}.csv", rows);

    /// <summary>Takes rows of timeline, frame and actions.</summary>
    protected void Events(params string[] rows) =>
        Table("CsvTimelineEventCfg", "timelineId,Duration,EventParams,WorldPosIndex,animatorTrigger\n" + string.Join('\n', rows));

    protected void Begin(bool withBattle = false)
    {
        Engine.Content.Resources.Load<SceneObject>("fight/ui_root")!.Copy().Name = "ui_root";
        ZVUIManager.Init(null);
        StartFightGame();
        Lua("DataDocm = { GetFieldCustom = function(_, id) return id == 1 and 'Name' or 'A😀CDE' end }");
        MsgManager.SetMsgToLuaCbk((key, text) => Notices.Add($"{key.Replace("user:action_", "")} {text}"));
        Manager.SetSLGTimelineRoot(new SceneObject("axis") { SurvivesSceneSwitch = true }.Transform, null);
        if (!withBattle) return;
        Send("SLGMainCity:action_attck_building", """{ "m_id": 1, "hero_list": [] }""");
        PlayUntil(static () => CMapMgr.Get() != null && GameServerManager.Instance.Context.currentFrameIndex > 2);
        Notices.Clear();
    }

    private protected static CMonster SpawnBoss() => CMapMgr.Get()!.CreateMonster(Boss, new Vector2d(1, 1), 0)!;

    /// <summary>Plays a battle timeline up to the frame in which it starts.</summary>
    protected static void Play(int id)
    {
        var hasStarted = false;
        Manager.AllResLoadedHandler = () => hasStarted = true;
        Manager.PlayTimeLine(id, null, isSLG: false);
        Await(() => hasStarted);
    }

    protected static void Open(int id, float startTime = 0, bool paused = false)
    {
        var hasStarted = false;
        Manager.PlayTimeLineByLua(id, Vector3.Zero, Vector3.Zero, null, startTime, paused, () => hasStarted = true);
        Await(() => hasStarted);
    }

    /// <summary>Runs frames in which no scaled time passes, so that a slow load can't use up a timer.</summary>
    protected static void Await(Func<bool> condition) => PlayUntil(() =>
    {
        var isMet = condition();
        Engine.Frames.Clock.Scale = isMet ? 1 : 0;
        return isMet;
    });

    protected static void Seconds(double seconds) => Frames((int)Math.Round(seconds * 50), 0.02);

    /// <summary>Clicks at a point that counts from the middle of the screen.</summary>
    protected static void Tap(float x = 0, float y = 0)
    {
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, Screen.Width / 2f + x, Screen.Height / 2f + y));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, Screen.Width / 2f + x, Screen.Height / 2f + y));
        Frames(3, 0.001);
    }

    protected static string[] StageObjects => [.. new[] { "tl_stage", "tl_long" }.Where(name => Scene.Find(name) != null)];

    void CopyPanel(string name, string newName)
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Folders.Content, $"packages/fightgame/fightgame/panel/{name}.bundle")))
            WriteBundle("fightgame", "fightgame/" + newName, Path.GetFileName(file).Replace(name, newName), File.ReadAllText(file));
    }

    void AddStage(int id, string name, int length)
    {
        var path = $"fightgame/{id}/{name}";
        WriteBundle("fightgame", path, content: Stage);
        WriteBundle("fightgame", path, "door.controller.json", """{ "Parameters": [{ "Name": "open", "Kind": "Trigger" }] }""");
        WriteBundle("fightgame", path, "show.timeline.json", $$"""
            { "Length": {{length}}, "Tracks": [
              { "Kind": "AnimateTrack", "Target": "cart", "Clips": [{ "Tracks": [{ "Member": "Transform.LocalPosition", "Keys": [[0, [0, 0, 0]], [1, [5, 0, 2]]] }] }] },
              { "Kind": "AnimateTrack", "Name": "boss", "Target": null, "Clips": [{ "Tracks": [{ "Member": "Transform.LocalRotation", "Keys": [[0, [0, 90.5, 0]]] }] }] },
              { "Kind": "TimelineEventTrack", "Clips": [{ "Start": 1.9, "timelineEvent": 1001 }] } ] }
            """);
        AddResource(id, $"{id}/{name}");
    }
}
