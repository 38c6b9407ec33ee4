using System.Collections;
using System.Numerics;
using Client.App;
using Client.Common.Json;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// The base of scenes that open a place of the sample game. It goes through the real start with the privacy notice agreed,
/// and plays each time that the loading window has gone, also after a reload. The server's clock follows the frames. Its
/// object must survive the scene switch.
/// </summary>
abstract class PlaceShow : WindowShow
{
    protected const double Patience = 60;         // real seconds

    protected override void FirstStep() => Road.Open();

    protected override void Hear(string key)
    {
        if (key == "system:game_load") ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        else if (key == "system:loadingover") StartRoutine(PlayWhenLoaded());
    }

    /// <summary>Runs a chunk in the game's own scripts, and returns its first result.</summary>
    protected static object? Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "sample").FirstOrDefault();

    /// <summary>An object of an open window; null if the window isn't open.</summary>
    protected static Transform? Part(string window, string path = "") => ZVUINew.GetTrans(ZVUIManager.GetViewTrans(window), path);

    protected static string Shown(string window, string path) => Part(window, path)?.Get<Text>()?.Content ?? "";

    protected static IEnumerator Click(string window, string path) => Drag(ScreenPoint(Part(window, path)!), Vector2.Zero);

    /// <summary>Puts two fingers down left and right of a point, and moves them from one distance from it to another.</summary>
    protected static IEnumerator Pinch(Vector2 centre, float from, float to)
    {
        const int moves = 5;
        for (var i = -1; i <= moves + 1; i++)
        {
            var kind = i switch
            {
                < 0 => InputKind.FingerDown,
                > moves => InputKind.FingerUp,
                _ => InputKind.FingerMove,
            };
            var reach = float.Lerp(from, to, Math.Clamp((float)i / moves, 0, 1));
            Input.Post(InputEvent.Finger(kind, 1, centre.X - reach, centre.Y));
            Input.Post(InputEvent.Finger(kind, 2, centre.X + reach, centre.Y));
            yield return null;
        }
        yield return null;
    }

    /// <summary>Moves the mouse to a point, and turns the wheel there.</summary>
    protected static IEnumerator TurnWheel(Vector2 at, int notches)
    {
        Input.Post(InputEvent.Mouse(InputKind.Move, at.X, at.Y));
        yield return Wait.Seconds(0.1);
        Input.Post(InputEvent.Mouse(InputKind.Wheel, 0, notches));
        yield return null;
        yield return null;
    }

    /// <summary>Waits until the claim holds. A headless run fails if it never does.</summary>
    protected IEnumerator Until(Func<bool> holds, string claim)
    {
        var limit = Clock.RealTime + Patience;
        yield return Wait.Until(() => holds() || Clock.RealTime > limit);
        Check(holds(), claim);
    }

    IEnumerator PlayWhenLoaded()
    {
        yield return null;
        yield return Wait.Until(static () => Part("Loading") is not { SceneObject.ActiveInHierarchy: true });
        if (!Host.QuitRequested) yield return Play();
    }
}
