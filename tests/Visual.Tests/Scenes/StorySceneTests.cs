/*
 * Takes the story sample from its chapter through a talk to the mini game, and the guide sample to
 * its pointing hand, with a picture at each stop. Open starts the server and the sample and waits
 * for the window. The story then moves on mostly by finishing the graph's running nodes directly
 * instead of playing them.
 */
using Client.Script;
using Client.Story.Graph;
using Client.UI.Framework;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class StorySceneTests() : Drawn(800, 450)
{
    [Fact]
    public void The_chapter_scene_a_talk_and_the_mini_game_look_as_kept()
    {
        Open("story", "Story");
        CheckStill("story-chapter");

        Lua("require('chapter').btn_play()");
        PlayUntil(() => StoryGameMgr.Instance?.curGraph != null);
        StoryGameMgr.Instance!.curGraph!.Running[0].OnFinish();          // the film
        CheckStill("story-talk");

        foreach (var node in (string[])["warning", "question", "ask", "hold", "briefing"])
        {
            // Each node must be running before it is finished, since First throws when no running
            // node has the id. The list therefore follows the graph's order. Only "ask" is left by
            // pressing an answer.
            PlayUntil(() => StorySteps.IsAt(node));
            if (node == "ask")
                Walk(Steps.Press(() => StoryGameMgr.Instance.uiRoot!.Find("ask_landing(Clone)/Tale_scene/card/[1]btn_answer"),
                    "an answer"));
            else StoryGameMgr.Instance.curGraph!.Running.First(running => running.Id == node).OnFinish();
        }
        CheckStill("story-mini-game");
    }

    [Fact]
    public void The_guides_hand_looks_as_kept()
    {
        Open("guide", "Guide");
        Frames(4, 0.25);
        Lua("require('guide').btn_next()");
        // The town has a picture of its own, but the hand points at one of its signs.
        Lua("require('city').camera().CullingMask = 0");
        ZVUIManager.GetViewTrans("TopBar")!.SceneObject.Active = false;
        CheckStill("guide-hand");
    }

    void Open(string sample, string window)
    {
        StartSampleServer(sample);
        Sample.Open(sample);
        // The negated pattern also matches null, so a loading window that doesn't exist counts as
        // gone.
        PlayUntil(() => ZVUIManager.GetViewTrans(window) != null
            && ZVUIManager.GetViewTrans("Loading") is not { SceneObject.ActiveInHierarchy: true });
    }

    static void Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test");
}
