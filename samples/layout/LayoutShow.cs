/*
 * Runs the layout script and sends it a message each second from a loop that doesn't end. The
 * headless checks are a second routine beside that loop, so the seconds go on while they press
 * keys and wait. They follow one order, because each key changes the layer or sorting order that
 * the next check reads.
 */
using System.Collections;
using Client.App;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Devices;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.UI;

namespace Samples;

/// <summary>Downloads the package "ui", runs layout.lua and tells it each second. A headless run presses the keys itself.</summary>
sealed class LayoutShow : WindowShow
{
    const string Card = "tale_page/body/card";

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        RunScript("layout");
        if (IsHeadless) StartRoutine(TryEverything());
        while (true)
        {
            yield return Wait.Seconds(1);
            MsgManager.Broadcast("sample:second");
        }
    }

    IEnumerator TryEverything()
    {
        // Without the window there is nothing to look at, so the failed check is noted and the
        // routine stops before using it.
        if (ZVUIManager.GetViewTrans("Tale") is not { } tale)
        {
            Check(false, "the window was loaded");
            yield break;
        }
        var sparks = tale.SceneObject.GetBelow<Renderer>()!;
        var front = tale.Find(Card + "/stage/front_shield")!.Get<Canvas>()!;
        // The height before the text grows, for the comparison at the end.
        var height = ZVUINew.GetRectTransformSize(tale, Card).Y;
        Check((sparks.SortingOrder, front.SortingOrder) == (1004, 1020), "the sparks fly between the shields");

        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, Screen.Width / 2 + 560, Screen.Height / 2 + 168));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, 0, 0));
        yield return Press(Key.R);
        // Both orders rise by 2,000, so the sparks stay 16 below the front shield.
        Check((sparks.SortingOrder, front.SortingOrder) == (3004, 3020), "the sparks rose with their window");
        yield return Press(Key.H);
        Check(sparks.SceneObject.Layer == ZVUIWindow.GetUIHideLayer(), "the sparks vanished with their window");
        yield return Press(Key.H, Key.T);
        Check(sparks.SceneObject.Layer == ZVUIWindow.GetUIHideTempLayer(), "the sparks are away for a while");
        // Has to outlast the temporary hiding, and gives the card's text time to grow.
        yield return Wait.Seconds(8);
        Check(sparks.SceneObject.Layer == Layers.UI, "the sparks came back");
        Check(ZVUINew.GetRectTransformSize(tale, Card).Y > height, "the card grew with its text");
        Sample.End();
    }
}
