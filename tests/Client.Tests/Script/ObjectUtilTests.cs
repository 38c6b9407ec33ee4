using System.Numerics;
using Client.App;
using Client.Common;
using Client.Data;
using Client.Script;
using Engine;
using Engine.Animating;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Particles;
using Testing;
using Xunit;

namespace Client.Tests.Script;

/// <summary>The script utilities for scene objects, web pages, settings and services.</summary>
public sealed class ObjectUtilTests : Headless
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

    [Fact]
    public void A_web_view_keeps_its_first_callbacks()
    {
        var (target, heard) = (new SceneObject("web"), new List<string>());
        var view = ZVUtil.GetUniWebView(target, target.Transform, "file:///x", (path, value) => heard.Add($"{path} {value}"), (isOpen, _) => heard.Add($"{isOpen}"), null);
        Assert.Same(view, ZVUtil.GetUniWebView(target, target.Transform, "help://jump?key=a+b%21", (_, _) => heard.Add("second"), null, null));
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
