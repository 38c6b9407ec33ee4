using Engine;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// Sets one thing on a child of a panel's item, found by name or path. If the child or its component is missing, a function does nothing.
/// Hiding means scaling to zero (OverrideFunction.SetActiveNew).
/// </summary>
static partial class UIItem
{
    const int Stars = 7;

    /// <summary>The "choice" marker that was shown last, in whichever panel.</summary>
    static SceneObject? m_choice;

    // ---- finding

    public static Transform? GetChild(Transform? parent, string path) => parent.OrNull()?.Find(path);

    public static SceneObject? GetChildObj(Transform? parent, string path) =>
        parent == null ? Missing<SceneObject>("GetChildObj parent is null !") : parent.Find(path)?.SceneObject;

    public static SceneObject? GetBtn(Transform? parent, string name) => GetChild(parent, name)?.SceneObject;

    public static SceneObject? GetBtn(Transform? parent, int index) => GetBtn(parent, index.ToIntString());

    public static SceneObject? GetList(Transform? parent, string name) => GetBtn(parent, name);

    public static UIBase? GetParentUI(Transform? item) => GetParentComp<UIBase>(item);

    /// <summary>The item's name, after those of this many ancestors. A depth below 1 gives the whole path.</summary>
    public static string GetHierarchyPath(Transform? item, int depth)
    {
        if (item == null) return "../";
        if (depth < 1) return item.SceneObject.Path;
        var path = item.Name;
        var above = item.Parent;
        for (var added = 0; added < depth && above != null; added++)
        {
            path = $"{above.Name}/{path}";
            above = above.Parent;
        }
        return path;
    }

    static T? Find<T>(Transform? parent, string path) where T : Component => GetChild(parent, path)?.Get<T>();

    /// <summary>Like Find, but also shows the child.</summary>
    static T? Show<T>(Transform? parent, string path) where T : Component
    {
        var found = Find<T>(parent, path);
        found.SetActiveNew(true);
        return found;
    }

    // ---- showing and hiding

    public static void SetActiveNew(Transform? parent, string name, bool show) => GetChild(parent, name).SetActiveNew(show);

    public static void SetMark(Transform? parent, string name, bool show) => SetActiveNew(parent, name, show);

    public static void SetItemUnlocking(Transform? parent, bool show) => SetActiveNew(parent, "unlocking", show);

    public static void SetItemUnlocked(Transform? parent, bool show) => SetActiveNew(parent, "unlocked", show);

    public static void SetItemLock(Transform? parent, bool show) => SetActiveNew(parent, "lock", show);

    public static void SetRedPoint(Transform? parent, bool show) => SetActiveNew(parent, "red", show);

    public static void SetStarNum(Transform? parent, int count)
    {
        var stars = GetChild(parent, "star");
        for (var i = 0; i < Stars; i++) SetActiveNew(stars, i.ToIntString(), i < count);
    }

    /// <summary>A null text hides the mask.</summary>
    public static void SetItemMask(Transform? parent, string? text)
    {
        SetActiveNew(parent, "fg_mask", text != null);
        if (text != null) SetText(parent, "fg_mask/txt", text);
    }

    /// <summary>Hides the marker that was chosen before, and shows this item's.</summary>
    public static void SetItemChoice(Transform? parent)
    {
        if (m_choice != null) m_choice.SetActiveNew(false);
        m_choice = GetBtn(parent, "choice");
        m_choice?.SetActiveNew(true);
    }

    /// <summary>Shows or hides both the marker that was chosen before and this item's.</summary>
    public static void SetItemChoice(Transform? parent, bool show)
    {
        if (m_choice != null) m_choice.SetActiveNew(show);
        m_choice = GetBtn(parent, "choice");
        m_choice?.SetActiveNew(show);
    }

    /// <summary>Does nothing.</summary>
    public static void ShowArrow(SceneObject? target, bool show) { }

    // ---- order and greying

    /// <summary>Gives the object a canvas of its own with this sorting order.</summary>
    public static void SetOrder(SceneObject? target, int order)
    {
        if (target == null) return;
        var canvas = target.GetOrAdd<Canvas>();
        target.GetOrAdd<CanvasRayCaster>();
        canvas.OverrideSorting = true;
        canvas.SortingOrder = order;
    }

    public static void SetSiblingIndex(Transform? parent, string name, int index) => GetChild(parent, name)?.SiblingIndex = index;

    public static void SetGray(SceneObject? target, bool isGray, bool isActive)
    {
        if (target != null) UIGray.Get(target).SetGray(isGray, isActive);
    }

    /// <summary>Gives the object a UIGray, which keeps a button's effects away from it, and shows or hides it.</summary>
    public static void SetItemIsGray(bool show, SceneObject? target)
    {
        if (target != null) UIGray.Get(target).SetActiveNew(show);
    }

    public static void SetItemIsGray(Transform? parent, string name, bool show) => SetItemIsGray(show, GetBtn(parent, name));

    // ---- images. An icon id only decides whether the image shows; TextureMgr sets pictures.

    public static SceneObject? SetImage(Transform? parent, string name, int iconId) => ShowIcon(GetChild(parent, name), iconId);

    public static SceneObject? SetImage(Transform? parent, string name, string? iconName) =>
        ShowIcon(GetChild(parent, name), CellText.AsInt(iconName));

    public static SceneObject? SetImage(Image? image, int iconId) => ShowIcon(image, iconId);

    public static SceneObject? SetImage(Image? image, string? iconName) => ShowIcon(image, CellText.AsInt(iconName));

    public static SceneObject? SetImage(SceneObject? target, int iconId)
    {
        if (target != null) ShowIcon(target.Get<Image>(), iconId);
        return target;
    }

    static SceneObject? ShowIcon(Component? target, int? iconId)
    {
        if (target == null) return null;
        if (iconId != null) target.SetActiveNew(iconId != 0);
        return target.SceneObject;
    }

    public static SceneObject? SetCD(Transform? parent, string name, float current, float maximum)
    {
        SetSliderValue(parent, name, maximum == 0 ? 0 : current / maximum);
        return Find<Image>(parent, name)?.SceneObject;
    }

    public static void SetSliderValue(Transform? parent, string name, float value) => Find<Image>(parent, name)?.FillAmount = value;

    public static void SetImageEffect(SceneObject? target, eImageEffect effect)
    {
        if (target != null)
            target.Get<Image>()?.Color = effect == eImageEffect.halfAlpha ? new Color(0.75f, 0.75f, 0.75f, 0.75f) : Color.White;
    }

    public static void SetRawImage(Transform? parent, string name, int resId, UIBase? owner) =>
        SetRawImage(GetChild(parent, name), resId, owner);

    /// <summary>Loads nothing. The id -1 disables the image.</summary>
    public static void SetRawImage(Transform? target, int resId, UIBase? owner)
    {
        if (target == null) return;
        if (target.Get<RawImage>() is not { } image) Log.Error("fight", "rawImage is null : " + target);
        else if (resId == -1) image.Enabled = false;
    }

    public static void SetUIMatAnimation(Transform? target, int resId, bool enable)
    {
        if (UIMatAnimation.Get(target) is not { } animation) return;
        if (ResInfosResource.GetResInfo(resId) is { } info) animation.SetAnimTexture(info.strName);
        animation.EnableAnim(enable);
    }

    // ---- texts

    public static string? GetText(Transform? parent, string name) => Find<Text>(parent, name)?.Content;

    public static SceneObject? SetText(SceneObject? parent, string name, string text) =>
        SetText(parent.OrNull()?.Transform, name, text);

    public static SceneObject? SetText(Transform? parent, string name, string text) => SetText(GetChild(parent, name), text);

    public static SceneObject? SetText(Transform? target, string text)
    {
        if (target == null || target.Get<Text>() is not { } label) return null;
        label.SetActiveNew(true);
        label.Content = text;
        return label.SceneObject;
    }

    public static void SetText(Text? label, string text)
    {
        if (label != null) label.Content = text;
    }

    public static SceneObject? SetRichText(Transform? parent, string name, string text)
    {
        var label = Show<UIRichText>(parent, name);
        label?.text = text;
        return label?.SceneObject;
    }

    public static InputField? SetInput(Transform? parent, string name, string text)
    {
        var field = Show<InputField>(parent, name);
        field?.Text = text;
        return field;
    }

    /// <summary>Sets the text, and makes the item's child "bg" as wide as the text plus the margin.</summary>
    public static void SetTxtLength(Transform? parent, string name, string text, float margin)
    {
        if (SetText(parent, name, text) is { } label && GetChild(parent, "bg") is RectTransform background)
            background.SizeDelta = background.SizeDelta with { X = label.Get<Text>()!.PreferredWidth + margin };
    }

    public static void SetTxtColor(Transform? parent, string name, Color color) => Show<Text>(parent, name)?.Color = color;

    public static void SetTxtColor(Transform? parent, string name, string text, Color color) =>
        SetText(parent, name, text)?.Get<Text>()!.Color = color;

    public static void SetStarLevel(Transform? parent, string name, int level) => Find<Text>(parent, name)?.Content = level.ToIntString();

    /// <summary>Cuts a longer text after this many characters, and appends "...".</summary>
    public static string InterceptString(string text, int count) => count >= text.Length ? text : text[..Math.Max(count, 0)] + "...";

    public static bool IsInt(string? text) => CellText.AsInt(text) != null;

    // ---- toggles

    public static bool GetChoice(Transform? target) => target != null && target.Get<Toggle>()?.Checked == true;

    public static void SetChoice(Transform? target, bool on)
    {
        if (target != null) target.Get<Toggle>()?.Checked = on;
    }
}
