using System.Numerics;
using Client.App;
using Client.App.Windows;
using Client.UI.Framework;
using Client.UI.Widgets;
using Client.UI.Widgets.Texts;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// The broadcasts of the start and the reload, and the picture that covers the screen during a reload.
static partial class ZVUINew
{
    const string ReloadCover = "_reload_bg";

    public static void Reload()
    {
        ForgetZTestMaterials();
        MsgManager.Broadcast("system:reload");
    }

    public static void LoadMainSceneFinish() => LoadingCtl.LoadMainScenFinish();

    public static void LoadingOver() => MsgManager.Broadcast("system:loadingover");

    public static void AddReloadBackground()
    {
        if (ZVUIManager.root.OrNull() is not { } root) return;
        var isNew = !HasTrans(root, ReloadCover);
        var cover = ChildImage(root, ReloadCover);
        if (isNew) cover.Transform.SiblingIndex = Math.Min(1, root.ChildCount - 1);
        if (cover.Sprite == null && BuiltIn.Load<Sprite>("texture/loading_bg") is { } background)
        {
            cover.Sprite = background;
            var size = new Vector2(background.Texture.Width, background.Texture.Height);
            var scale = root.Rect.Size / size;
            ZVUIUtils.SetSize(cover.RectTransform, size * Math.Max(scale.X, scale.Y));
        }
        var logo = ChildImage(cover.Transform, "logo");
        if (logo.Sprite == null && BuiltIn.Load<Sprite>("texture/loading_logo_0") is { } sprite)
        {
            logo.Sprite = sprite;
            ZVUIUtils.SetSize(logo.RectTransform, sprite.Rect.Size);
        }
    }

    public static void RemoveReloadBackground() => Scene.Find("ZVUIManager/" + ReloadCover)?.DestroyNow();

    public static void TestCrash(string reason) => throw new InvalidOperationException(reason);

    /// <summary>Drops everything that would call into the old scripts after a reload.</summary>
    internal static void ReleaseScriptCallbacks()
    {
        SetLayerCb = null;
        luaRemoveWindowFunc = null;
        SetOnAllChange(null);
        ZVUISlider.SetOnAllChange(null);
        ZVIcon.SetMissIconCallback(null);
        TweenHandle.KillScripted();
    }

    static Image ChildImage(Transform parent, string name)
    {
        var child = parent.Find(name) ?? RectTransform.Create(name, parent);
        child.SceneObject.Layer = parent.SceneObject.Layer;
        return child.SceneObject.GetOrAdd<Image>();
    }
}
