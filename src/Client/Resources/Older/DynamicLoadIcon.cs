using System.Numerics;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>
/// Sits on a widget whose icon is being downloaded. It sets and sizes the icon when the file is there, then removes itself.
/// </summary>
sealed class DynamicLoadIcon : Behaviour
{
    public const string m_pkg_name = Pools.ResMgr.IconPackage;

    const float Interval = 0.1f, Delay = 0.2f;          // seconds
    const float None = -1;
    const int WaitingBorder = 6;

    string m_icon_name = "";
    float m_icon_size = None, m_icon_relative_size = None;
    bool m_pixel_perfect;

    // The widget's own border and draw type, while CacheTexInfo has replaced them.
    bool m_has_init;
    Vector4 m_size;
    KitDrawType m_tex_type;

    internal bool IsWaiting { get; private set; }

    /// <summary>Starts waiting. It forgets the limit size and pixel-perfect sizing, so ask for those afterwards.</summary>
    public void SetIcon(string icon_name)
    {
        m_icon_name = icon_name;
        m_icon_size = None;
        m_pixel_perfect = false;
        CancelCalls();
        CallLater(nameof(CheckLoadIcon), 0, Interval);
        IsWaiting = true;
    }

    /// <summary>The icon's longer side gets this length.</summary>
    public void SetIconLimitSize(float size) => m_icon_size = size;

    /// <summary>The widget gets the texture's size times this factor.</summary>
    public void SetIconRelativeSize(float size) => m_icon_relative_size = size;

    public void SetPixelPerfect() => m_pixel_perfect = true;

    /// <summary>Gives the widget the look of a placeholder until the wait ends.</summary>
    public void CacheTexInfo()
    {
        if (m_has_init || SceneObject.Get<KitTexture>() is not { } widget) return;
        m_has_init = true;
        m_size = widget.Border;
        m_tex_type = widget.DrawType;
        widget.Border = new Vector4(WaitingBorder);
        widget.DrawType = KitDrawType.Focus;
    }

    public void StopSetIcon()
    {
        CancelCalls();
        IsWaiting = false;
        if (m_has_init && SceneObject.Get<KitTexture>() is { } widget)
        {
            widget.Border = m_size;
            widget.DrawType = m_tex_type;
        }
        m_has_init = false;
    }

    public void CheckLoadIcon()
    {
        if (!AssetUpdateManager.IsAssetDownloaded(m_pkg_name, IconCtrl.NamesOf(m_icon_name).File, false, BundleFile.Urgent)) return;
        StopSetIcon();
        IconCtrl.LoadIcon(Transform, m_icon_name, false);
        if (m_icon_size != None) UiUtil.AdjustToMaxSize(Transform, m_icon_size);
        else if (m_icon_relative_size > 0) UiUtil.SetObjAdaptTexture(Transform, m_icon_relative_size);
        else if (m_pixel_perfect) UiUtil.MakePixelPerfect(Transform);
        DestroyNow();
    }

    public void DelayLoadIcon() => CallLater(nameof(RealDelayLoadIcon), Delay);

    public void RealDelayLoadIcon() => IconCtrl.LoadIcon(Transform, m_icon_name, false);
}
