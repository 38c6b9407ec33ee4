using System.Collections;
using Engine.Objects;
using Engine.UI.Controls;
using ZorvGame;

namespace Samples;

/// <summary>
/// Taps through whatever holds a battle up: talk, guide buttons and skill guides. For headless runs that are about something else.
/// </summary>
static class Impatience
{
    /// <summary>The talk's tap area, if a line is showing.</summary>
    public static Transform? Talk => Showing(GUIMgr.m_PanelRoot?.Find("panel_chat(Clone)/panel/dynamic"));

    /// <summary>The point of the guide button, if one waits for a tap.</summary>
    public static Transform? GuideButton => GUIMgr.m_TimelineRoot?.Find("panel_guide_button(Clone)") is { } view
        && view.SceneObject.GetBelow<UIEventListener>()?.onClick != null ? view.Find("PosRoot") : null;

    /// <summary>The point of the forced guide, if one waits for a press.</summary>
    public static Transform? ForcedGuide => Showing(GUIMgr.m_TimelineRoot?.Find("panel_guide_overlay(Clone)/PosRoot"));

    /// <summary>Never ends. It calls the controls directly, so it doesn't disturb a mouse that the scene holds down.</summary>
    public static IEnumerator Run()
    {
        while (true)
        {
            (Talk ?? ForcedGuide)?.Get<Button>()!.Click();
            GuideButton?.Parent!.SceneObject.GetBelow<UIEventListener>()!.OnGuideClick();
            yield return null;
        }
    }

    static Transform? Showing(Transform? part) => part is { SceneObject.ActiveInHierarchy: true } ? part : null;
}
