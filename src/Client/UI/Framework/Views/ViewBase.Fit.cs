using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Framework.Views;

/// <summary>
/// Fits a window to the screen when it wakes. The fit stretches whatever size it finds, so a template saves its root
/// at the design size, however small the panel is that it shows.
/// </summary>
partial class ViewBase
{
    ZVUILayoutTree? m_layoutTree;
    bool m_is_init, m_is_full_view;

    /// <summary>Whether the window has a page with a head, a body and a foot, which covers the screen.</summary>
    public bool IsFullView() => m_is_full_view;

    /// <summary>Only the first call does anything.</summary>
    public void Init()
    {
        if (m_is_init) return;
        m_is_init = true;
        m_camera = ZVUIManager.uiCamera;
        if (Transform is not RectTransform root) return;
        m_layoutTree = new ZVUILayoutTree();
        ZVUILayout.GetLayoutTree(root, m_layoutTree);

        var size = ZVUIUtils.FitToScreen(root.Rect.Size);
        ZVUIUtils.SetSize(root, size);
        for (var i = 0; i < root.ChildCount; i++) m_is_full_view |= FitPage(root.Child(i), size.X);

        foreach (var fill in new Each<ZVUIFillParent>(root, Reach.All))
        {
            fill.UpdateView();
            fill.DestroyNow();
        }

        // The window wakes before its parts, but the room that a label takes depends on its text.
        foreach (var label in new Each<ZVUITextAutoSize>(root, Reach.Active)) label.SceneObject.WakeEarly();
        UpdateView();
    }

    /// <summary>Lays out the objects that the window had when it woke. Later ones need ZVUILayout.UpdateView.</summary>
    public void UpdateView() => ZVUILayout.UpdateView(m_layoutTree);

    /// <summary>Widens a full page's parts. False if the object isn't a full page.</summary>
    static bool FitPage(Transform page, float width)
    {
        if (!page.Name.EndsWith("_page", StringComparison.Ordinal) || page.Name.EndsWith("_pop_page", StringComparison.Ordinal))
            return false;
        if (page.Find("head") is not { } head || page.Find("body") is not { } body || page.Find("foot") is not { } foot) return false;
        var title = head.Find("win_title_root");
        foreach (var part in (ReadOnlySpan<Transform?>)[head, body, foot, title])
            ZVUINew.SetRectTransformSize(width, ZVUINew.GetRectTransformSize(part, null).Y, part, null);
        if (title?.Find("cutbar_img")?.Get<Image>() is { RectTransform: var bar })
            ZVUIUtils.SetSize(bar, new Vector2((int)width, bar.Rect.Height));
        return true;
    }

    protected override void Awake() => Init();

    protected override void OnDestroy()
    {
        m_layoutTree?.Recycle();
        m_layoutTree = null;
    }
}
