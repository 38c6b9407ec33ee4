/*
 * Follows the guides through the town as one coroutine of waits, clicks and checks, which ends at
 * once when there is a window. The first pass goes from hint to hint, tries presses beside the
 * hand, and finishes by broadcasting a reload. The second pass takes the branch at the top, which
 * relies on this object and its _hasReloaded outliving the reload and on Play being started again.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Engine.Routines;
using Engine.UI;

namespace Samples;

/// <summary>
/// Opens the town as a new player. A headless run follows the guides' hand to the end, reloads, and finds that it doesn't come again.
/// </summary>
sealed class GuideShow : PlaceShow
{
    bool _hasReloaded;

    protected override IEnumerator Play()
    {
        if (!IsHeadless) yield break;
        if (_hasReloaded)
        {
            yield return Wait.Seconds(1);
            Check(Lua("return require('city').is_shown()") is true && Part("Guide") == null, "the guide didn't come again");
            News.Tell("The guides are done for good");
            Sample.End();
            yield break;
        }

        yield return Until(() => Part("Guide", "talk") is { SceneObject.Active: true }, "the guide greeted");
        yield return Wait.Seconds(0.2);
        yield return Click("Guide", "talk/speech");

        yield return WaitForHand("Odo has sawn some planks");
        yield return Click("Guide", "hole");
        yield return WaitForHand("Press the sawmill");
        // Noted before the stray input, so that the hand's place can be compared afterwards. The
        // press aims at the button that opens Settings further down, where the last hand allows
        // it.
        var hole = ScreenPoint(Part("Guide", "hole")!);
        yield return Click("TopBar", "[1]btn_screen");
        yield return Drag(hole + new Vector2(200, 0), new Vector2(100, 50));
        yield return Wait.Seconds(0.3);
        Check(Part("Settings") == null && Vector2.Distance(hole, ScreenPoint(Part("Guide", "hole")!)) < 4,
            "a press and a drag beside the hand did nothing");
        yield return Click("Guide", "hole");

        // Ends at whichever comes first, a fading shade or the next hint. If the shade dips
        // between the hands, the wait stops at that moment and the check below fails.
        yield return Until(() => Shade < 1 || Shown("Guide", "hole/hint/label").StartsWith("Press Upgrade", StringComparison.Ordinal),
            "the next hand came");
        Check(Shade == 1, "the shade stayed between two hands that both have it");
        yield return WaitForHand("Press Upgrade");
        yield return Click("Guide", "hole");
        yield return WaitForHand("Well built");
        yield return Click("TopBar", "[1]btn_screen");
        yield return Until(() => Part("Settings") != null && Part("Guide", "hole") is { SceneObject.Active: false },
            "the last hand let the player open another screen, and went out of his way");
        yield return Wait.Seconds(0.3);
        yield return Click("Settings", "frame/btn_close");
        yield return WaitForHand("Well built");
        yield return Click("City", "btn_goal");
        yield return Until(() => Part("Story") != null && Part("Guide") == null, "the goal's way to the chapter scene ended the guides");
        // The window is gone by now, but the ids are saved separately, so this waits until exactly
        // three are listed.
        yield return Until(() => Lua("return #require('shared.tables').get('guide').done == 3") is true, "the server kept the guides' ids");

        // Must be set before the broadcast, or the next pass would start the guides' walk again.
        _hasReloaded = true;
        MsgManager.Broadcast("system:reload");
    }

    static float Shade => Part("Guide", "shade")!.Get<CanvasGroup>()!.Alpha;

    /// <summary>
    /// Waits for an active hand whose label begins with the hint; the rest of the label is free.
    /// Callers press the hole only after this, when its place on the screen has settled.
    /// </summary>
    IEnumerator WaitForHand(string hint)
    {
        yield return Until(() => Part("Guide", "hole") is { SceneObject.Active: true }
            && Shown("Guide", "hole/hint/label").StartsWith(hint, StringComparison.Ordinal), $"the hand said '{hint}'");
        yield return Wait.Seconds(1.5);         // the camera glides to its building
        News.Tell(Shown("Guide", "hole/hint/label"));
    }
}
