using System.Numerics;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Meshes;

namespace ZorvGame;

// The overlays of the tutorial: a marker over the first ready portrait, and three forced guides that scripts raise over a dimming mask.
sealed partial class UIPanelBattleControl
{
    SceneObject WeakGuideGo = null!;
    Image GuideMask = null!;
    ForcedGuide ForceGuideAccelerate = null!, ForceGuideAutoFight = null!, ForceGuideWithTip = null!;

    /// <summary>The control that a press on the tip guide also presses.</summary>
    Button? ForceGuideWithTipTargetButton;

    /// <summary>The map's row allows the marker.</summary>
    bool needShowWeakGuide;

    /// <summary>GuideMgr shows a skill guide of its own.</summary>
    bool isShowForceGuide;

    void InitGuides()
    {
        WeakGuideGo = Part("WeakGuide");
        GuideMask = Require<Image>(Dynamic + "GuideMask");
        ForceGuideAccelerate = new(Child(Dynamic + "ForceGuideAccelerate"), "handRoot/ClickBtn", "Tips/TipText", OnClickGuideAccelerate);
        ForceGuideAutoFight = new(Child(Dynamic + "ForceGuideAutoFight"), "handRoot/ClickBtn", "Tips/TipText", OnClickGuideAutoFight);
        ForceGuideWithTip = new(Child(Dynamic + "ForceGuideWithTip"), "ClickBtn", "handAndTip/Tips/TipText", OnClickGuideWithTip);
        HideGuides();
    }

    void HideGuides()
    {
        GuideMask.SceneObject.Active = false;
        ForceGuideWithTip.Root.Active = false;
        ForceGuideAutoFight.Root.Active = false;
        ForceGuideAccelerate.Root.Active = false;
        isShowForceGuide = false;
        HideWeakGuide();
    }

    // ---- the marker

    public void CheckCanShowWeakGuide()
    {
        if (!GameServerManager.Instance.m_isRunning || isShowForceGuide || !needShowWeakGuide || !m_SkillRoot.SceneObject.Active) return;
        foreach (var icon in m_IconDic.Values)
        {
            if (!icon.IsReady) continue;
            WeakGuideGo.Transform.Position = icon.trans.Position;
            WeakGuideGo.Active = true;
            return;
        }
        HideWeakGuide();
    }

    /// <summary>Keeps the marker away until the next skill is cast through a portrait.</summary>
    public void OnShowForceGuide()
    {
        isShowForceGuide = true;
        HideWeakGuide();
    }

    void HideWeakGuide() => WeakGuideGo.Active = false;

    // ---- forced guides

    public void SetClickAcceGuideEvent(Action? action) => ForceGuideAccelerate.Action = action;

    public void SetClickAutoFightGuideEvent(Action? action) => ForceGuideAutoFight.Action = action;

    public void SetClickGuideWithTipEvent(Action? action) => ForceGuideWithTip.Action = action;

    public void SetGuideAccelerate(bool active, string? text) => ShowGuide(ForceGuideAccelerate, active, text, AccelerateBtn);

    public void SetGuideAutoFight(bool active, string? text) => ShowGuide(ForceGuideAutoFight, active, text, AutoFightBtn);

    /// <summary>The control under the guide isn't pressed; the script's action stands for it.</summary>
    public void OnClickGuideAccelerate() => CloseGuide(ForceGuideAccelerate, null);

    public void OnClickGuideAutoFight() => CloseGuide(ForceGuideAutoFight, null);

    public void OnClickGuideWithTip()
    {
        var target = ForceGuideWithTipTargetButton;
        ForceGuideWithTipTargetButton = null;
        CloseGuide(ForceGuideWithTip, target);
    }

    /// <summary>
    /// Points at the object at a path of the panel, and dims all else. With a local position it points there instead, and dims nothing.
    /// A press also presses the button at buttonPath, or else that of the object.
    /// </summary>
    public void SetGuideWithTip(bool active, string? text, string? path, string? buttonPath, float width, float height,
        Vector3? localPosition = null)
    {
        var guide = ForceGuideWithTip.Root.Transform;
        ForceGuideWithTip.PressArea.RectTransform.SizeDelta = new Vector2(width, height);
        guide.Find("handAndTip")!.LocalPosition = new Vector3(0, height / 2, 0);
        ForceGuideWithTipTargetButton = null;
        if (localPosition is { } place) guide.LocalPosition = place;
        else if (!string.IsNullOrEmpty(path) && m_root.Find(path) is { } target)
        {
            guide.Position = target.Position;
            ShowGuideMask(active, target);
            ForceGuideWithTipTargetButton = target.Get<Button>();
        }
        if (!string.IsNullOrEmpty(buttonPath)) ForceGuideWithTipTargetButton = m_root.Find(buttonPath)?.Get<Button>();
        if (!active) ShowGuideMask(false, null);
        ForceGuideWithTip.Show(active, text);
    }

    /// <summary>The mask's shader cuts a hole around the target.</summary>
    public void ShowGuideMask(bool active, Transform? target)
    {
        GuideMask.SceneObject.Active = active;
        if (target == null || GUIMgr.ms_UIRoot == null || GuideMask.Material is not { } material) return;
        var hole = GUIMgr.ms_UIRoot.ToLocal(target.Position);
        material.Values.SetFloat("_ScreenPositionX", hole.X);
        material.Values.SetFloat("_ScreenPositionY", hole.Y);
    }

    void ShowGuide(ForcedGuide guide, bool active, string? text, SceneObject control)
    {
        guide.Show(active, text);
        ShowGuideMask(active, control.Transform);
    }

    /// <summary>Hides first, so that the script's action can raise the next guide.</summary>
    void CloseGuide(ForcedGuide guide, Button? target)
    {
        GuideMask.SceneObject.Active = false;
        guide.Root.Active = false;
        if (target != null) target.Click();
        guide.Action?.Invoke();
    }
}
