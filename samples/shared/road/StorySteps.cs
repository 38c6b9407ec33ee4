using System.Collections;
using System.Numerics;
using Client.Story.Building;
using Client.Story.Graph;
using Engine.Drawing;
using Engine.Objects;
using static Samples.Sight;
using static Samples.Steps;

namespace Samples;

/// <summary>What a player does in chapter one. The ways begin on the chapter's map.</summary>
static class StorySteps
{
    public static Transform? SkipButton => Player?.skip?.Transform;

    /// <summary>Whether a film's picture is in view.</summary>
    public static bool ShowsFilm => Player?.videoPlayer is { IsPlaying: true };

    static StoryGameMgr? Player => StoryGameMgr.Instance;

    /// <summary>Whether a node of the story's graph is running.</summary>
    public static bool IsAt(string node) => Player?.curGraph?.Running.Any(running => running.Id == node) == true;

    public static IEnumerator SkipToBattle()
    {
        yield return Press("Story", "stage/btn_play");
        yield return Until(static () => BattleSteps.HasControls, "the battle began",
            static () => CanPress(SkipButton) ? TryPress(SkipButton!) : BattleSteps.TapThrough());
    }

    /// <summary>Each scene has a skip button of its own, which shows after a while.</summary>
    public static IEnumerator Skip()
    {
        yield return Press(static () => SkipButton, "the skip button");
        yield return null;
    }

    /// <summary>Through the film, the talk and the choice.</summary>
    public static IEnumerator PlayToMiniGame()
    {
        yield return Press("Story", "stage/btn_play");
        yield return Talk("warning");
        yield return Talk("question");
        yield return Choose("ask", "ask_landing(Clone)/Tale_scene/card/[1]btn_answer");
        yield return Talk("hold");
        yield return Choose("briefing", "briefing(Clone)/card/button");
        yield return Reach("build");
    }

    /// <summary>From the mini-game's beginning, through the cutscene, into the battle.</summary>
    public static IEnumerator PlayMiniGame()
    {
        yield return DragOnGround(new Vector3(7, 0, 6), new Vector3(8.2f, 0, 6.2f));
        yield return Choose("build", "build_popup(Clone)/at/confirm");
        yield return Choose("combine hint", "tents_hint(Clone)/at/confirm");
        yield return Reach("combine");
        yield return DragOnGround(Building(2), Building(3));
        yield return Choose("upgrade hand", "press_hint(Clone)/at/confirm");
        yield return Choose("upgrade", "upgrade_popup(Clone)/at/confirm");
        yield return Choose("fight hand", "camp_hint(Clone)/at/confirm");
        yield return Choose("fight", "battle_popup(Clone)/at/confirm");
        yield return Until(static () => Player!.uiRoot!.Find("threat(Clone)") != null, "the cutscene stopped for the helmsman's words");
        yield return Talk("threat");
        yield return BattleSteps.UntilControls();
    }

    /// <summary>The second stage's scene, whose first line recalls the answer at the landing, up to its battle.</summary>
    public static IEnumerator PlayBridge()
    {
        yield return Press("Story", "stage/btn_play");
        yield return Reach("greeting");
        Check(Ask("require('shared.texts').get(700) == require('shared.texts').get(701)") is true, "Dumpling has heard of the answer");
        foreach (var line in (string[])["greeting", "my_bridge", "toll", "sandwich", "never"]) yield return Talk(line);
        yield return BattleSteps.UntilControls();
    }

    static Vector3 Building(int id) => SLG_GameMgr.GetInstance().GetObjectById(id)!.Transform.Position;

    static IEnumerator Reach(string node) => Until(() => IsAt(node), $"the story came to the node '{node}'");

    static IEnumerator Talk(string node)
    {
        yield return Reach(node);
        yield return Until(() => !IsAt(node), $"a tap ended the talk '{node}'", static () => TryPress(Player!.uiRoot!));
    }

    static IEnumerator Choose(string node, string path) =>
        Press(() => IsAt(node) ? Player!.uiRoot!.Find(path) : null, $"'{path}' of the node '{node}'");

    static IEnumerator DragOnGround(Vector3 from, Vector3 to)
    {
        yield return Pause(0.5);
        var start = Camera.Main!.WorldToScreen(from).AsVector2();
        yield return Drag(start, Camera.Main.WorldToScreen(to).AsVector2() - start);
    }
}
