/*
 * Checks the models page of the Widgets window, then presses O and checks the older windows in the
 * same running sample.
 */
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Inputs;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class WidgetsSceneTests() : Drawn(800, 450)
{
    [Fact]
    public void Two_models_stand_side_by_side_and_older_windows_keep_their_order()
    {
        StartSampleServer("widgets");
        Sample.Open("widgets");
        PlayUntil(static () => ZVUIManager.root != null && ZVUIManager.GetViewTrans("Widgets") != null);
        var window = ZVUIManager.GetViewTrans("Widgets")!;
        ZVUINew.SetAnimTab(false, window, "pages/models");
        ZVUINew.SetActiveSelf(false, window, "pages/models/live");          // it moves
        Frames(3);
        Check("model_views");

        // Nothing here tells when the older windows are ready, so a fixed 30 frames take the place
        // of a wait.
        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.O));
        Frames(30, 0.1);
        Check("older_windows");
    }
}
