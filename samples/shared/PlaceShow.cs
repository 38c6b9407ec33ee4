using System.Collections;
using System.Numerics;
using Client.App;
using Client.Common.Json;
using Client.Script;
using Engine.Inputs;
using Engine.Routines;

namespace Samples;

/// <summary>
/// The base of scenes that open a place of the sample game. It goes through the real start with the privacy notice agreed,
/// and plays each time that the loading window has gone, also after a reload. The server's clock follows the frames. Its
/// object must survive the scene switch.
/// </summary>
abstract class PlaceShow : WindowShow
{
    protected override void FirstStep() => Road.Open();

    protected override void Hear(string key)
    {
        if (key == "system:game_load") ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        else if (key == "system:loadingover") StartRoutine(PlayWhenLoaded());
    }

    /// <summary>Runs a chunk in the game's own scripts, and returns its first result.</summary>
    protected static object? Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "sample").FirstOrDefault();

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

    IEnumerator PlayWhenLoaded()
    {
        yield return null;
        yield return Wait.Until(static () => Part("Loading") is not { SceneObject.ActiveInHierarchy: true });
        yield return Play();
    }
}
