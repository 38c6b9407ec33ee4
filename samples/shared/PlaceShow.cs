using System.Collections;
using System.Numerics;
using Client.App;
using Client.Common.Json;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// The base of scenes that open a place of the sample game. It goes through the real start with the privacy notice agreed, and plays each time
/// that the loading window has gone, also after a reload. Its object must survive the scene switch.
/// </summary>
abstract class PlaceShow : WindowShow
{
    const double Patience = 60;         // real seconds

    protected override void FirstStep() => Scene.Open("start");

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
