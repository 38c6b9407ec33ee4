using System.Globalization;
using System.Numerics;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets;
using Engine.Devices;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Samples;

/// <summary>Reads the sample game's screen. Nothing here changes the game.</summary>
static class Sight
{
    static readonly List<UIHit> s_hits = [];

    public static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>Evaluates an expression in the game's own scripts; null while they aren't running.</summary>
    public static object? Ask(string expression) => LuaManager.GameLua?.Run("return " + expression, "sample").FirstOrDefault();

    /// <summary>An object of an open window; null unless it shows.</summary>
    public static Transform? Part(string window, string path = "") => Showing(ZVUINew.GetTrans(ZVUIManager.GetViewTrans(window), path));

    public static Transform? Showing(Transform? part) => part != null && part.SceneObject.ActiveInHierarchy ? part : null;

    public static string Label(string window, string path) => Part(window, path)?.Get<Text>()?.Content ?? "";

    /// <summary>The top bar's number for "wood", "stone" or "gold"; -1 while the bar is hidden.</summary>
    public static int Stock(string resource)
    {
        var text = Label("TopBar", resource + "/label").Replace('.', ',');
        return int.TryParse(text, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var amount) ? amount : -1;
    }

    /// <summary>The middle of a rectangle, in screen pixels.</summary>
    public static Vector2 PointOf(Transform part)
    {
        var camera = Canvas.Above(part)?.Root.Camera ?? ZVUIManager.uiCamera;
        var middle = part.ToWorld(new Vector3(((RectTransform)part).Rect.Center, 0));
        return camera!.WorldToScreen(middle).AsVector2();
    }

    /// <summary>The topmost graphic that takes a press at this point; null if the press would reach the scene.</summary>
    public static Transform? At(Vector2 point)
    {
        UIRays.Cast(point, s_hits);
        return s_hits is [var top, ..] ? top.Graphic!.Transform : null;
    }

    /// <summary>Whether a press on the control's middle would reach it: it shows, is enabled, and nothing covers it.</summary>
    public static bool CanPress(Transform? control)
    {
        if (Showing(control) == null || control!.Get<ZVUIEvent>() is { Enabled: false }) return false;
        for (var hit = At(PointOf(control)); hit != null; hit = hit.Parent)
            if (hit == control) return true;
        return false;
    }

    /// <summary>All texts that show.</summary>
    public static List<Text> Texts()
    {
        List<Text> texts = [];
        Scene.GetAll(texts);
        texts.RemoveAll(static text => !text.IsOn || string.IsNullOrEmpty(text.Content));
        return texts;
    }

    /// <summary>For failure messages.</summary>
    public static string Describe() =>
        string.Join(" | ", Texts().Select(static text => text.Content.Length > 40 ? text.Content[..40] : text.Content).Distinct().Take(40));
}
