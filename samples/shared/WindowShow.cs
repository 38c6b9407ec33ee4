using System.Collections;
using System.Numerics;
using Client.App;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Content;
using Engine.Devices;
using Engine.Frames;
using Engine.Inputs;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// The base of scenes in which a script shows windows on the real UI root. It puts the scene's backdrop behind the view
/// layers, and sends each key press to the script as the message "sample:key".
/// </summary>
abstract class WindowShow : GameShow
{
    protected const double Patience = 90;         // real seconds

    LuaEnv? _lua;

    [Setting] public RectTransform Backdrop { get; set; } = null!;

    protected static bool IsHeadless => Host.Window is NoWindow;

    /// <summary>
    /// Runs a script from the sample's resources, in an environment that sees what the game's scripts see,
    /// the global Backdrop and the given ones.
    /// </summary>
    protected void RunScript(string name, params (string Name, object? Value)[] globals)
    {
        if (Backdrop != null) ZVUIManager.AddChild(Backdrop, null);
        _lua = new LuaEnv();
        Classes.AddAll(_lua);
        AddClasses(_lua);
        _lua.Globals.Set("Backdrop", Backdrop);
        foreach (var (key, value) in globals) _lua.Globals.Set(key, value);
        _lua.Run(BuiltIn.Load<TextAsset>(name)!.Bytes, name + ".lua");
    }

    /// <summary>Lets a scene show its script some classes of its own.</summary>
    protected virtual void AddClasses(LuaEnv lua) { }

    /// <summary>A global function or table of the script that RunScript has run.</summary>
    protected T Script<T>(string name) where T : class => _lua!.Globals.Get<T>(name)!;

    /// <summary>Presses keys as a player would, and lets the script answer each.</summary>
    protected static IEnumerator Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Input.Post(InputEvent.Keys(InputKind.KeyDown, key));
            yield return null;
            Input.Post(InputEvent.Keys(InputKind.KeyUp, key));
            yield return null;
            yield return null;
        }
    }

    /// <summary>An object of an open window; null if the window isn't open.</summary>
    protected static Transform? Part(string window, string path = "") => ZVUINew.GetTrans(ZVUIManager.GetViewTrans(window), path);

    protected static string Shown(string window, string path) => Part(window, path)?.Get<Text>()?.Content ?? "";

    protected static Vector2 ScreenPoint(Transform control) =>
        ZVUIManager.uiCamera!.WorldToScreen(control.ToWorld(new Vector3(((RectTransform)control).Rect.Center, 0))).AsVector2();

    /// <summary>Drags the mouse from a point of the screen, or clicks there, and lets the script answer.</summary>
    protected static IEnumerator Drag(Vector2 from, Vector2 way)
    {
        yield return Hand.Drag(from, way);
        yield return null;
        yield return null;
    }

    protected static IEnumerator Click(Transform control) => Drag(ScreenPoint(control), Vector2.Zero);

    protected static IEnumerator Click(string window, string path) => Click(Part(window, path)!);

    /// <summary>Waits until the claim holds, which it asks once a frame. A headless run fails if it never does.</summary>
    protected IEnumerator Until(Func<bool> holds, string claim)
    {
        var limit = Clock.RealTime + Patience;
        var hasHeld = false;
        yield return Wait.Until(() => (hasHeld = holds()) || Clock.RealTime > limit);
        Check(hasHeld, claim);
    }

    /// <summary>Makes a headless run fail unless the claim holds.</summary>
    protected void Check(bool holds, string claim)
    {
        if (holds) return;
        Log.Error("scene", $"It isn't true that {claim}");
        Host.Quit(1);
    }

    protected override void Step()
    {
        foreach (ref readonly var input in Input.Events)
            if (input.Kind == InputKind.KeyDown && Input.KeyDown(input.Key))
                MsgManager.Broadcast("sample:key", new Hashtable { ["key"] = input.Key.ToString() });
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _lua?.Dispose();
    }
}
