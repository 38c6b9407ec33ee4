/*
 * Shows the loading, error and privacy windows in turn and compares each with a reference picture.
 * The abstract class holds the test; the sealed classes at the end only supply a screen size and
 * the suffix that keeps their pictures apart, so the test runs once for each of them.
 */
using System.Collections;
using Client.App;
using Client.App.Windows;
using Client.UI.Framework;
using Xunit;

namespace Visual.Tests;

/// <summary>The three compiled windows, on the design's screen and on a very wide and a very narrow one.</summary>
public abstract class BoxTests(int width, int height, string screen) : Drawn(width, height)
{
    [Fact]
    public void The_windows_fit_the_screen()
    {
        StartSampleServer();
        ConfigUtil.Init();
        Manager.Init();
        var loading = ZVUIManager.CreateWindow("Loading", true, null, ZVUIManager.GetViewLayerByName("Loading"))!;
        ZVUIUtils.SetLabel(loading.Transform.Find("body/info_root"), "A hint that isn't chosen by chance.");
        loading.Get<LoadingView>()!.view_open(
            new() { ["progress"] = 0.4f, ["max_progress"] = 0.4f, ["loaded_size"] = 2, ["total_size"] = 5 });
        Frames(3);
        Check("loading_" + screen);

        MsgManager.Broadcast("Error:action_open",
            new Hashtable { ["content"] = "Leave the battle?", ["button_num"] = 2, ["has_close_btn"] = true });
        Frames(3);
        Check("error_" + screen);

        // The error window is closed before the next one is shown, so that it has no part in the
        // privacy picture.
        MsgManager.Broadcast("Error:action_close", []);
        PrivacyAskCtl.Show(null);
        Frames(3);
        Check("privacy_" + screen);
    }
}

public sealed class UsualBoxTests() : BoxTests(667, 375, "usual");

public sealed class WideBoxTests() : BoxTests(780, 360, "wide");

public sealed class NarrowBoxTests() : BoxTests(512, 384, "narrow");
