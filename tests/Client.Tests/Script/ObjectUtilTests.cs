using System.Numerics;
using Client.App;
using Client.Common;
using Client.Data;
using Client.Script;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Engine;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Particles;
using Xunit;

namespace Client.Tests.Script;

/// <summary>The script utilities for scene objects, web pages, settings and services.</summary>
public sealed class ObjectUtilTests : Scripted
{
    [Fact]
    public void Helpers_reach_into_inactive_branches()
    {
        var root = new SceneObject("root");
        var branch = new SceneObject("fx_branch", root.Transform) { Active = false };
        var leaf = new SceneObject("leaf", branch.Transform);
        leaf.Add<ParticleEmitter>().Loops = true;
        var animator = branch.Add<Animator>();

        Assert.Equal(3, ZVUtil.GetTransAllNodeCount(root.Transform));
        Assert.Equal(0, ZVUtil.GetAnimtorLength(root.Transform));
        ZVUtil.SetContainsNameObjLocalScale(root.Transform, "fx", new Vector3(2));
        Assert.Equal((2, 1), (branch.Transform.LocalScale.X, leaf.Transform.LocalScale.X));
        ZVUtil.SetLowProfile(root);
        Assert.False(animator.Enabled);
        Assert.Null(leaf.Get<ParticleEmitter>());
        root.DestroyNow();
        Assert.True(ZVUtil.IsGameObjectNull(leaf) && ZVUtil.IsComponentNull(animator));
    }

    [Fact]
    public void A_clip_on_an_object_without_an_animator_is_reported_with_five_names()
    {
        var lines = new List<string>();
        Transform? deepest = null;
        foreach (var name in "abcdef") deepest = new SceneObject($"{name}", deepest).Transform;
        Action<LogLine> hear = line => lines.Add(line.Text);
        Log.Written += hear;
        ZVUtil.PlayAnimatorClip(deepest, "run");
        Log.Written -= hear;
        Assert.Contains("[bugtracker]run>f:e:d:c:b:", lines);
    }

    /// <summary>Starts the scripts, with the object's transform as the global "root".</summary>
    static void StartWith(SceneObject root)
    {
        Start("U = ZVUtil");
        LuaManager.GameLua!.Globals.Set("root", root.Transform);
    }

    [Fact]
    public void Scripts_measure_stop_and_restart_animations()
    {
        var root = new SceneObject("root");
        var animator = root.Add<Animator>();
        animator.Controller = new AnimatorController
        {
            Layers = [new() { States = [new() { Name = "run", Clip = new AnimationClip { Name = " run ", Length = 4 } }] }]
        };
        var film = new SceneObject("film", root.Transform);
        new SceneObject("stage", film.Transform).Add<TimelinePlayer>().Timeline = new Timeline { Length = 3 };
        StartWith(root);
        Assert.Equal("4.0 0.0",
            Eval(
                "U.GetAnimationClipLength(root.SceneObject:Get(Animator), 'run', '') .. ' ' .. "
                    + "U.GetAnimationClipLength(root.SceneObject:Get(Animator), 'fly')"));
        Assert.Equal("3.0 0.0",
            Eval("U.GetTimelineDuration(root, 'film') .. ' ' .. U.GetTimelineDuration(SceneObject('empty').Transform)"));

        animator.Advance(1);
        Run("U.ReStartAnimtor(root) U.SetAnimatorStatus(root, false)");
        Assert.Equal((0, false), (animator.Current().NormalizedTime, animator.Enabled));
        Expect("GetTrans trans null");
        Run("U.SetAnimatorStatus(nil, true)");
    }

    [Fact]
    public void Scripts_colour_the_scene_and_switch_shadows_and_touches()
    {
        var plain = NewShader("NewP/Character_ShowSpec");
        var shadowed = NewShader("NewP/Character_ShowSpec_H");
        var root = new SceneObject("root");
        var hero = root.Add<SpriteRenderer>();
        var other = new SceneObject("other", root.Transform).Add<SpriteRenderer>();
        var shared = new Material(plain);
        hero.SharedMaterial = shared;
        var camera = root.Add<Camera>().SceneObject.Add<SceneCamera>();
        StartWith(root);
        Run("U.EnableCharacterRealtimeShadow(root, '') U.SetSceneCameraCullingMask(root.SceneObject:Get(SceneCamera), 6)");
        Assert.Equal((shadowed, plain, 6), (hero.Material.Shader, shared.Shader, camera.eventReceiverMask));
        Assert.NotEqual(shadowed, other.Material.Shader);

        Assert.Equal(new Color(1, 0, 0, 1), After("U.SetSceneGlobalColor('#FF0000')"));
        Assert.Equal(Color.Clear, After("U.SetSceneGlobalColor('no colour')"));
        Assert.Equal(Color.White, After("U.InitSceneGlobalColor()"));
        Assert.Equal(0.25f, After($"U.TweenSceneGlobalColor('#000000', '#FFFFFF', 1, {(int)Engine.Tweens.Ease.Linear})").R, 0.01f);

        static Shader NewShader(string name) =>
            Shader.Read($"shader {name}\n[vertex]\nvoid main() {{}}\n[fragment]\nvoid main() {{}}", "test.shader");

        static Color After(string script)
        {
            Run(script);
            Frame(0.25);
            return Globals.Values.TryGet("_EnvirSystemColor", out var value) ? value.Color : throw new KeyNotFoundException();
        }
    }

    [Fact]
    public void A_web_view_fills_the_screen_between_two_transforms()
    {
        ZVUIManager.Init(null);
        var root = new SceneObject("web");
        var camera = ZVUIManager.uiCamera!;
        new SceneObject("top", root.Transform).Transform.Position = camera.ScreenToWorld(new Vector3(0, 700.5f, 1));
        new SceneObject("bottom", root.Transform).Transform.Position = camera.ScreenToWorld(new Vector3(0, 100.5f, 1));
        StartWith(root);
        Run(
            "frame = U.GetUniWebView(root.SceneObject, root:Find('top'), root:Find('bottom'), "
                + "'help://open_url?key=a%2Fb', function(_, value) heard = value end, nil, nil).Frame");
        Assert.Equal("0.0 50.0 1334.0 600.0 a/b", Eval("table.concat({ frame.X, frame.Y, frame.Width, frame.Height, heard }, ' ')"));
    }

    [Fact]
    public void A_web_view_keeps_its_first_callbacks()
    {
        var target = new SceneObject("web");
        var heard = new List<string>();
        var view = ZVUtil.GetUniWebView(target, target.Transform, "file:///x",
            (path, value) => heard.Add($"{path} {value}"), (isOpen, _) => heard.Add($"{isOpen}"), null);
        var again = ZVUtil.GetUniWebView(target, target.Transform, "help://jump?key=a+b%21", (_, _) => heard.Add("second"), null, null);
        Assert.Same(view, again);
        Assert.Equal(["False", "jump a b!"], heard);
    }

    [Fact]
    public void Scripts_store_settings_with_their_types_and_switch_services()
    {
        ConfigUtil.Init();
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        lua.Run("""
            ZVUtil.ModifyField("LanguageId", 3)
            ZVUtil.ModifyField("AccountUsername", "12")
            ZVUtil.InitSdk({})
            ZVUtil.TrackAdjustEvent({ level = 2 })
            """u8.ToArray(), "test");
        var saved = File.ReadAllText(Path.Combine(Folders.Data, "config.json"));
        Assert.Contains("\"LanguageId\":3,", saved);
        Assert.Contains("\"AccountUsername\":\"12\"", saved);
        Assert.False(UtilUserData.can_init_audience_network || UtilUserData.can_init_google_ad);
    }
}
