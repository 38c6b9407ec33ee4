/*
 * Runs the script "boxes", which opens the windows, and answers its message "boxes:load" by
 * feeding the loading window with made-up progress. A headless run clicks through the error and
 * privacy windows by name, then waits for the bar to fill and ends the sample.
 */
using System.Collections;
using Client.App;
using Client.App.Windows;
using Client.Common;
using Client.UI.Framework;
using Engine.Routines;

namespace Samples;

/// <summary>
/// A script opens the three compiled windows in turn. Without a window the scene clicks through them itself, and then ends.
/// </summary>
sealed class BoxesShow : WindowShow
{
    /// <summary>
    /// The size of the pretended download, 48 MB. The text in extra_info repeats it by hand, so the
    /// two have to change together.
    /// </summary>
    const int Bytes = 48 * 1024 * 1024;

    protected override IEnumerator Play()
    {
        ZVUIManager.InitViewLayer(["Closed", "Loading"]);
        RunScript("boxes");
        MsgManager.AddListener("boxes:load", () => StartRoutine(Load()));
        if (!IsHeadless) yield break;
        foreach (var button in (string[])["center_btn", "right_btn", "close_btn", "center_btn"]) yield return ClickNamed("Error", button);
        yield return ClickNamed("PrivacyAsk", "agree_tracking_btn");
        // Load takes 51 steps of 0.05 seconds, about 2.6 seconds, so this leaves some room.
        yield return Wait.Seconds(4);
        Check(LoadingView.s_ProgressValue == 1, "the bar is full");
        Sample.End();
    }

    static IEnumerator ClickNamed(string window, string button)
    {
        yield return Wait.Seconds(0.2);
        yield return Click(Util.GetTrans(ZVUIManager.GetWindow(window + "_uiwindow")!.Transform, button)!);
    }

    /// <summary>Feeds the loading window's view, as its controller does during a download.</summary>
    static IEnumerator Load()
    {
        var view = ZVUIManager.CreateWindow("Loading", true, null, ZVUIManager.GetViewLayerByName("Loading"))!.Get<LoadingView>()!;
        for (var percent = 0; percent <= 100; percent += 2)
        {
            // Bytes * percent passes the range of an int from 43 percent on, hence the long.
            var loaded = (int)((long)Bytes * percent / 100);
            // The value max_progress runs one step ahead of progress, and Min keeps it at 1 when
            // percent is 100.
            view.view_check_progress(new Hashtable
            {
                ["progress"] = percent / 100f, ["max_progress"] = Math.Min(1, (percent + 2) / 100f), ["rate"] = 0.4f,
                ["loaded_size"] = loaded, ["total_size"] = Bytes, ["tip_label"] = "Downloading  ",
                ["extra_info"] = $"   {loaded / 1048576.0:0.00}MB/48.00MB",
            });
            yield return Wait.Seconds(0.05);
        }
    }
}
