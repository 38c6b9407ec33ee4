using System.Numerics;
using Client.App;
using Client.Common.Json;
using Client.Data;
using Client.Script;
using Client.UI.Framework;
using Engine.Inputs;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Layout;
using Testing;

namespace Fight.Tests.Cards;

/// <summary>The whole game after its real start, with the game's own content and scripts.</summary>
public abstract class LoggedInTest : Headless
{
    protected void LogIn()
    {
        StartSampleServer();
        Scene.Open("start");
        PlayUntil(() => ConfigUtil.IsLoaded);
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        PlayUntil(() => LoginModel.IsFinishedLogin && ZVUIManager.GetViewTrans("Loading") is not { SceneObject.ActiveInHierarchy: true }
            && !ZorvGame.ClientInit.IsLoading);
    }

    protected static object? Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test").FirstOrDefault();

    protected static void Play(double seconds) => Frames((int)Math.Round(seconds * 60));

    protected static void Finger(InputKind kind, Vector2 at, long finger = 1)
    {
        Input.Post(InputEvent.Finger(kind, finger, at.X, at.Y));
        Frames(2);
    }

    protected static void Tap(Vector2 at)
    {
        Finger(InputKind.FingerDown, at);
        Finger(InputKind.FingerUp, at);
    }

    protected static Vector2 Middle(Transform control) =>
        ZVUIManager.uiCamera!.WorldToScreen(control.ToWorld(new Vector3(((RectTransform)control).Rect.Center, 0))).AsVector2();
}
