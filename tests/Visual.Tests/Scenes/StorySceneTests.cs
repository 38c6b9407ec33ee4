using Client.Script;
using Client.Story.Graph;
using Client.UI.Framework;
using Engine.Animating;
using Engine.Drawing;
using Engine.Particles;
using Engine.Scenes;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class StorySceneTests() : Drawn(800, 450)
{
    [Fact]
    public void The_chapter_scene_and_a_talk_look_as_kept()
    {
        Open("story", "Story");
        CheckStill("story-chapter");

        Lua("require('chapter').btn_play()");
        PlayUntil(() => StoryGameMgr.Instance?.curGraph != null);
        StoryGameMgr.Instance!.curGraph!.Running[0].OnFinish();          // the film
        CheckStill("story-talk");
    }

    [Fact]
    public void The_guides_hand_looks_as_kept()
    {
        Open("guide", "Guide");
        Frames(4, 0.25);
        Lua("require('guide').btn_next()");
        Lua("require('city').camera().CullingMask = 0 require('shared.windows').close(require 'city.signs')");          // the town has a picture of its own
        ZVUIManager.GetViewTrans("TopBar")!.SceneObject.Active = false;
        CheckStill("guide-hand");
    }

    void Open(string sample, string window)
    {
        StartSampleServer(sample);
        Sample.Open(sample);
        PlayUntil(() => ZVUIManager.GetViewTrans(window) != null && ZVUIManager.GetViewTrans("Loading") is not { SceneObject.ActiveInHierarchy: true });
    }

    static void Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test");

    /// <summary>Lets typing and gliding end. The time of the picture depends on how long the loading took, so all else that moves gets a fixed pose.</summary>
    static void CheckStill(string name)
    {
        Frames(12, 0.3);
        var (animators, emitters) = (new List<Animator>(), new List<ParticleEmitter>());
        Scene.GetAll(animators);
        Scene.GetAll(emitters);
        foreach (var animator in animators.Where(animator => animator.IsOn)) animator.Play(animator.HasState("Idle") ? "Idle" : animator.Current().Name, 0, 0.6f);
        foreach (var emitter in emitters) emitter.SceneObject.Active = false;
        Camera.Drawing += StopShaderTime;
        try
        {
            Frame(0);
            Check(name);
        }
        finally
        {
            Camera.Drawing -= StopShaderTime;
        }

        static void StopShaderTime(Camera camera) => Globals.Values.SetVector("_Time", default);
    }
}
