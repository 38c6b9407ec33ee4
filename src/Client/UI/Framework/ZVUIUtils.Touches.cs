using System.Numerics;
using Client.Common;
using Client.UI.Widgets;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Framework;

/// <summary>Touch positions, in screen pixels, and the areas that take clicks.</summary>
static partial class ZVUIUtils
{
    public static Vector3 GetFirstTouchPos() => Input.Touches.IsEmpty ? default : new Vector3(Input.Touches[0].Position, 0);

    public static Vector3 GetLastTouchPos() => Input.Touches.IsEmpty ? default : new Vector3(Input.Touches[^1].Position, 0);

    /// <summary>False, and no array, while nothing touches the screen.</summary>
    public static bool GetAllTouchPos(out Vector3[]? positions)
    {
        var touches = Input.Touches;
        positions = touches.IsEmpty ? null : new Vector3[touches.Length];
        for (var i = 0; i < touches.Length; i++) positions![i] = new Vector3(touches[i].Position, 0);
        return positions is not null;
    }

    /// <summary>Lets pointers hit the rectangle. One without a graphic gets an invisible one.</summary>
    public static void SetClickable(RectTransform? rect)
    {
        if (rect != null) (rect.Get<Graphic>() ?? rect.SceneObject.Add<ZVUIEmptyButton>()).RaycastTarget = true;
    }

    /// <summary>Sets the click sound of every button in the tree, inactive ones included. An empty name changes nothing.</summary>
    public static void SetClickSound(string? sound, Transform? trans)
    {
        if (string.IsNullOrEmpty(sound) || trans == null) return;
        foreach (var button in new Each<ZVUIEvent>(trans, Reach.All)) button.clickSound = sound;
    }

    public static void SetClickArea(RectTransform? rect, Vector2 size) => SetClickArea(rect, size, Vector2.Zero);

    /// <summary>
    /// Makes the object's graphic take clicks in an area of this size, moved by center. An empty size means the graphic's own.
    /// </summary>
    public static void SetClickArea(RectTransform? rect, Vector2 size, Vector2 center)
    {
        if (rect == null || rect.Get<Graphic>() is not { } graphic) return;
        var growth = size.X * size.Y == 0 ? Vector2.Zero : (size - rect.Rect.Size) / 2;
        graphic.RaycastTarget = true;
        graphic.RaycastPadding = new Vector4(center - growth, -center.X - growth.X, -center.Y - growth.Y);
    }

    public static Vector2 GetClickSize(RectTransform? rect)
    {
        if (rect == null || rect.Get<Graphic>() is not { RaycastPadding: var padding }) return default;
        return Vector2.Max(rect.Rect.Size - new Vector2(padding.X + padding.Z, padding.Y + padding.W), Vector2.Zero);
    }
}
