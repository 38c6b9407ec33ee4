/*
 * Shows who gets the mouse when windows lie over a 3D scene. Play() places the camera and hands it
 * to the script together with a new scene object. In a headless run TryEverything() then drags,
 * clicks and turns the wheel, first over the shop's window, where the camera must not move, and
 * then in the scene, where it must.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;

namespace Samples;

/// <summary>
/// Gives the main camera a SceneCamera, registers the compiled plugin "Note" and runs clicks.lua. A headless run moves the mouse itself.
/// </summary>
sealed class ClicksShow : WindowShow
{
    protected override void Awake()
    {
        GamePlugin.Plugins.Add(("Note", EnumPluginType.UI, typeof(NoteCtl)));
        base.Awake();
    }

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        var camera = Camera.Main!;
        camera.Transform.Position = new Vector3(-2, 9, -11);
        camera.Transform.Euler = new Vector3(38, 0, 0);
        camera.FieldOfView = 40;
        RunScript("clicks", ("Eye", camera.SceneObject.Add<SceneCamera>()), ("World", new SceneObject("World_scene")));
        if (IsHeadless) yield return TryEverything(camera.Transform);
    }

    protected override void Hear(string key)
    {
        base.Hear(key);
        // Only the note's button messages are told as news; the base class hears every key.
        if (key.StartsWith("Note:action_btn", StringComparison.Ordinal)) News.Tell("bus: " + key);
    }

    IEnumerator TryEverything(Transform eye)
    {
        var shop = ZVUIManager.GetViewTrans("Shop")!.Find("card")!;
        var shopPlace = shop.Position;
        var eyePlace = eye.Position;
        yield return null;

        yield return Drag(ScreenPoint(shop.Find("bar")!), new Vector2(-100, -160));
        Check(Vector3.Distance(shop.Position, shopPlace + new Vector3(-100, -160, 0)) < 1, "the shop followed its title bar");
        // The pointer still rests on the title bar that it dragged, so the window has to take the
        // wheel. The check wants the very same position.
        yield return TurnWheel();
        Check(eye.Position == eyePlace, "the camera kept still under the window");

        yield return Click(shop.Find("[12]btn_buy")!);
        var note = ZVUIManager.GetViewTrans("Note");
        Check(ZVUIWindow.GetViewActive(note), "the note opened");
        if (note != null) yield return Click(note.Find("card/btn_ok")!);
        Check(!ZVUIWindow.GetViewActive(note), "the note's controller closed it");

        // Kept as a point on the screen, so that the later gestures land on the same spot when the
        // button is no longer there.
        var cross = ScreenPoint(shop.Find("btn_close")!);
        yield return Drag(cross, Vector2.Zero);
        yield return Drag(cross, Vector2.Zero);
        // Pulling to the left moves the camera to the right, as if the ground were held.
        yield return Drag(cross, new Vector2(-60, 0));
        Check(eye.Position.X > eyePlace.X, "a drag in the scene moved the camera");
        yield return TurnWheel();
        Check(eye.Position.Y < eyePlace.Y, "the wheel zoomed in");
        Sample.End();
    }

    static IEnumerator TurnWheel()
    {
        Input.Post(InputEvent.Mouse(InputKind.Wheel, 0, 1));
        // Gives the posted event two frames to take effect before the caller checks.
        yield return null;
        yield return null;
    }
}
