using System.Globalization;
using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.Resources.Older;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Client.UI.Kit.Tweeners;
using Client.UI.Widgets;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// Check boxes, sliders, click areas, the routing of events, and scroll views.
static partial class ZVUINew
{
    /// <summary>Fades the mark, whatever `instant` says. With ignore_group, the other boxes of the group stay as they are.</summary>
    public static void SetCheckBox(bool status, Transform? trans, string? path = null, bool instant = false, bool ignore_group = false)
    {
        if (Find<Toggle>(trans, path) is not { } toggle) return;
        var group = toggle.Group;
        if (ignore_group) toggle.Group = null;
        toggle.Transition = ToggleTransition.Fade;
        toggle.Checked = status;
        toggle.Transition = ToggleTransition.None;
        toggle.Group = group;
    }

    public static bool GetCheckBox(Transform? trans, string? path = null) => Find<Toggle>(trans, path)?.Checked ?? false;

    /// <summary>Of the boxes of one window that are given the same number, at most one is on.</summary>
    public static void SetCheckBoxGroup(int group, Transform? trans, string? path = null)
    {
        if (Find<Toggle>(trans, path) is not { } toggle) return;
        if (GetTransUIWindow(toggle.Transform) is not { ChildCount: > 0 } window)
            Debuger.LogError("SetCheckBoxGroup: Cannot find uiWindow, path = " + path);
        else if (FindOrCreate(window.Child(0), "TempRoot") is { } groups
            && FindOrCreate(groups, group.ToString(CultureInfo.InvariantCulture)) is { } holder)
            toggle.Group = holder.SceneObject.GetOrAdd<ToggleGroup>();

        static Transform? FindOrCreate(Transform parent, string name) => parent.Find(name) ?? CreateEmptyRectTransform(name, parent);
    }

    public static void SetProgressBar(float value, Transform? trans, string? path = null) =>
        Find<ZVUIProgressBar>(trans, path)?.Value = Math.Max(value, 0);

    public static float GetProgressBar(Transform? trans, string? path = null) => Find<ZVUIProgressBar>(trans, path)?.Value ?? 0;

    /// <summary>Sets any slider, to a value from 0 to 1.</summary>
    public static void SetProgressBarUGUI(float value, Transform? trans, string? path = null) =>
        Find<Slider>(trans, path)?.Value = Math.Clamp(value, 0, 1);

    public static float GetProgressBarUGUI(Transform? trans, string? path = null) => Find<Slider>(trans, path)?.Value ?? 0;

    /// <summary>Makes the bar take the whole numbers up to step.</summary>
    public static void SetProgressBarStep(int step, Transform? trans, string? path = null)
    {
        if (Find<ZVUIProgressBar>(trans, path) is { } bar)
        {
            bar.WholeNumbers = true;
            bar.MaxValue = step;
        }
    }

    /// <summary>A negative minimum means 0, a negative maximum 1.</summary>
    public static void SetProgressBarValueRange(float minValue, float maxValue, Transform? trans, string? path = null)
    {
        if (minValue <= maxValue && Find<ZVUIProgressBar>(trans, path) is { } bar)
        {
            bar.MinValue = Math.Max(minValue, 0);
            bar.MaxValue = maxValue < 0 ? 1 : maxValue;
        }
    }

    public static void SetProgressBarCallback(Action? callback, Transform? trans, string? path = null) =>
        Find<ZVUIProgressBar>(trans, path)?.ValueChanged = _ => callback.CallAll(nameof(SetProgressBarCallback));

    /// <summary>The callback runs when the pointer is released.</summary>
    public static void SetProgressBarSubmitCallback(Action? callback, Transform? trans, string? path = null) =>
        Find<ZVUIProgressBar>(trans, path)?.onSubmit = _ => callback?.Invoke();

    /// <summary>The callback runs when the pointer goes down.</summary>
    public static void SetProgressBarClickCallback(Action? callback, Transform? trans, string? path = null) =>
        Find<ZVUIProgressBar>(trans, path)?.onClick = callback;

    /// <summary>Sets the one function that hears of every bar whose value the player changes.</summary>
    public static void SetOnAllChange(Action<Transform>? func) => ZVUIProgressBar.onUserChangeValue = func;

    public static void SetClickable(Transform? root, bool clickable)
    {
        if (root == null) return;
        if (clickable) root.SceneObject.GetOrAdd<ZVUIEvent>();
        else root.Get<ZVUIEvent>()?.DestroyNow();
        root.Get<Graphic>()?.RaycastTarget = clickable;
    }

    /// <summary>`center` is relative to the rectangle's centre. A size without area means the rectangle's own.</summary>
    public static void SetClickArea(Transform? trans, Vector2 size, Vector2 center) =>
        ZVUIUtils.SetClickArea(GetRectTrans(trans), size, center);

    public static void SetClickPadding(float left, float bottom, float right, float top, Transform? trans, string? path = null) =>
        FindOrLog<Graphic>(trans, path, "graphic")?.RaycastPadding = new Vector4(left, bottom, right, top);

    public static Vector2 GetLeastClickSize(Transform? trans, string? path = null) => ZVUIUtils.GetClickSize(GetRectTrans(trans, path));

    /// <summary>Sizes the box collider, or else the click area.</summary>
    public static void SetBoxColliderSize(float width, float height, Transform? trans)
    {
        if (Find<BoxCollider>(trans) is { } box) box.Size = new Vector3(width, height, 0);
        else SetClickArea(trans, new Vector2(width, height), Vector2.Zero);
    }

    public static void SetBoxColliderSizeCenter(Vector2 center, Vector2 size, Transform? trans)
    {
        if (Find<BoxCollider>(trans) is { } box)
        {
            box.Center = new Vector3(center, 0);
            box.Size = new Vector3(size, 0);
        }
        else SetClickArea(trans, size, center);
    }

    public static Vector3 GetBoxColliderSize(Transform? trans, string? path = null) =>
        Find<BoxCollider>(trans, path)?.Size ?? new Vector3(GetLeastClickSize(trans, path), 0);

    /// <summary>Gives the click size as three numbers. Despite its name, it doesn't look at colliders.</summary>
    public static void GetBoxColliderSizeNonAlloc(Transform? trans, string? path, out float size_x, out float size_y, out float size_z)
    {
        var size = GetLeastClickSize(trans, path);
        size_x = size.X;
        size_y = size.Y;
        size_z = 0;
    }

    /// <summary>Gives a flat button's collider some depth, and a kinematic body.</summary>
    public static void FixBlockBtn(Transform? trans)
    {
        if (trans == null) return;
        if (trans.Get<BoxCollider>() is { } box) box.Size = box.Size with { Z = 10 };
        if (trans.Get<RigidBody>() != null) return;
        var body = trans.SceneObject.Add<RigidBody>();
        body.IsKinematic = true;
        body.UsesGravity = false;
    }

    /// <summary>Lets pointer events also reach what lies under the target.</summary>
    public static void SetEventThrough(bool eventThrough, Transform? trans, string? path = null) =>
        GetTransOrLog(trans, path)?.Get<OnUIEventHandle>()?.eventThrough = eventThrough;

    /// <summary>Sends the clicks below the target to this plugin, not to the window's.</summary>
    public static void SetUIMsgPlugin(string name, Transform? trans, string? path = null) =>
        FindOrAdd<UIMsgPlugin>(GetTransOrLog(trans, path))?.mPluginName = name;

    /// <summary>Makes drags that begin on the target scroll the nearest view at or above it.</summary>
    public static void SetPassScrollEvent(Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is { } target)
            SetPassScrollEventForScrollView(target.SceneObject.GetAbove<ScrollRect>(activeOnly: false), target);
    }

    public static void SetPassScrollEventForScrollView(ScrollRect? scrollView, Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path, nameof(SetPassScrollEvent)) is { } target && scrollView != null)
            target.SceneObject.GetOrAdd<ZVUIPassScrollEvent>().scrollObject = scrollView.SceneObject;
    }

    public static void SetScrollView2Size(Transform? trans, string? path, float width, float height) =>
        Find<ZVUIScrollView>(trans, path)?.SetSize(width, height);

    public static void SetScrollView2DragEffect(Transform? trans, string? path, bool needSpring, bool needMomentum)
    {
        if (Find<ZVUIScrollView>(trans, path) is not { } view) return;
        view.SetElasticity(needSpring);
        view.Inertia = needMomentum;
    }

    public static void SetScrollViewDynamicClipEffect(bool dynamicClipEffect, Transform? trans, string? path = null) =>
        Find<ZVUIScrollView>(trans, path)?.DynamicClipEffect = dynamicClipEffect;

    /// <summary>Shows a spinner as high as the target, under the target's parent. It replaces any that is there.</summary>
    public static Transform? LoadWeakLoad(Transform? trans, Vector3 local_position, string? path = null)
    {
        const float templateHeight = 100;
        var target = GetTrans(trans, path);
        if (target is not RectTransform) Debuger.LogError("LoadWeakLoad error: no rectTransform found: " + path);
        if (target == null) return null;
        var root = target.Parent;
        var height = target is RectTransform ? ZVUIUtils.CalculateRelativeBounds(target).Size.Y : 0;
        DestroySelf(FindTrans(root, "ui_weak_load", include_unactive: true));
        if (ResourceManager.LoadInstantiate("animation/ui_weak_load", root) is not { Transform: var spinner }) return null;
        spinner.LocalScale = new Vector3(height / templateHeight);
        spinner.LocalPosition = local_position;
        spinner.LocalRotation = Quaternion.Identity;
        if (root != null) spinner.SceneObject.Layer = root.SceneObject.Layer;
        SetActive(true, spinner);
        foreach (var tweener in Each<IKitTweener>(spinner, Reach.All)) tweener.Play(forward: true);
        return spinner;
    }
}
