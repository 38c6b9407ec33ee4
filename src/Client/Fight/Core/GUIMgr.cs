using System.Numerics;
using Client.UI.Framework;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// Owns the fight game's UI root, the object "ui_root", with its scales and its caption line. Without that object the roots are null.
/// </summary>
sealed class GUIMgr : ServerSingleton<GUIMgr>
{
    public static Transform? ms_UIRoot, m_PanelRoot, m_TimelineRoot;
    public static UIEventListener? GlobalEventListener;

    // The screen in pixels, the canvas in its own units, and the canvas's size divided by the screen's.
    public static float m_screenWidth, m_screenHeight;
    public static Vector2 m_screenHalf, m_UISize, m_uiScreenScale;

    readonly FrameTimer curTimer = new();
    Text? CaptionText;

    public static float GetWidthScale() => m_uiScreenScale.X;

    public static float GetHeightScale() => m_uiScreenScale.Y;

    public static Vector2 GetScale() => m_uiScreenScale;

    /// <summary>Projects a world point onto the canvas. The result is measured from the canvas's middle.</summary>
    public static Vector2 GetUIPosByWorldPos(Vector3 world, Camera camera)
    {
        var point = camera.WorldToScreen(world);
        return (new Vector2(point.X / Screen.Width, point.Y / Screen.Height) - new Vector2(0.5f)) * m_UISize;
    }

    public override void Init()
    {
        ms_UIRoot = Scene.Find("ui_root")?.Transform;
        ms_UIRoot?.Get<Canvas>()?.SortingOrder = 0;
        m_PanelRoot = ms_UIRoot?.Find("panel_root");
        m_TimelineRoot = ms_UIRoot?.Find("timeline_root");
        GlobalEventListener = ms_UIRoot?.Find(nameof(GlobalEventListener))?.Get<UIEventListener>();
        CaptionText = ms_UIRoot?.Find(nameof(CaptionText))?.Get<Text>();
        HideCaption();
        CFrameTimeMgr.Instance.Cleared += HideCaption;
        TakeUICamera();
        UIRichTextMgr.Init();
    }

    /// <summary>Puts the root on the main game's UI camera, which a reload may replace.</summary>
    public void TakeUICamera()
    {
        if (ms_UIRoot?.Get<Canvas>() is { } canvas)
        {
            canvas.Camera = ZVUIManager.uiCamera;
            ZVUIManager.ScaleLikeWindows(canvas);
        }
        Measure();
    }

    public override void Update(float fTime, float fDTime)
    {
        Measure();          // a desktop window can change its size
        UIRichTextMgr.Update();
    }

    public override void Destroy() => UIRichTextMgr.Destroy();

    /// <summary>Replaces the current caption. The duration is in milliseconds, as CFrameTimeMgr counts them.</summary>
    public void ShowCaption(string text, int duration)
    {
        HideCaption();
        if (CaptionText == null) return;
        curTimer.Start(duration, HideCaption);
        CaptionText.Enabled = true;
        CaptionText.Content = text;
    }

    public void HideCaption()
    {
        curTimer.Cancel();
        if (CaptionText != null) CaptionText.Enabled = false;
    }

    static void Measure()
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        m_screenWidth = screen.X;
        m_screenHeight = screen.Y;
        m_screenHalf = screen / 2;
        if (ms_UIRoot is not RectTransform root || root == null) return;
        m_UISize = new Vector2(root.Rect.Width, root.Rect.Height);
        m_uiScreenScale = m_UISize / screen;
    }
}
