using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Layout;

namespace Client.UI.Framework;

/// <summary>For developers: draws a border around the part of the canvas that windows may use.</summary>
sealed class ZVUIVisible : Behaviour
{
    const string BorderName = "visible_border";

    /// <summary>Set it to have the border fitted again in the next frame.</summary>
    public static bool NeedChange { get; set; }

    public static void CheckVisible()
    {
        if (Scene.Find(nameof(ZVUIVisible)) is null) new SceneObject(nameof(ZVUIVisible)).Add<ZVUIVisible>();
        Log.RoutineError("ui", "[CheckVisible Change Begin]----------------------");
        if (Scene.Find(ZVUIManager.Name)?.Transform is not { } root) Log.Error("ui", "[ZVUIManager Not Exist] Please Open It First!");
        else if ((root.Find(BorderName) ?? CreateBorder(root)) is RectTransform border) border.SizeDelta = ZVUIUtils.GetVisibleRect();
        Log.RoutineError("ui", "[CheckVisible Change End]----------------------");
    }

    static Transform? CreateBorder(Transform root)
    {
        if (BuiltIn.Load<SceneObject>("prefab/ui/" + BorderName)?.Copy(root).Transform is not { } border) return null;
        border.Name = BorderName;
        border.LocalScale = Vector3.One;
        border.LocalPosition = Vector3.Zero;
        return border;
    }

    protected override void Step()
    {
        if (!NeedChange) return;
        NeedChange = false;
        CheckVisible();
    }
}
