using Engine;
using Engine.Scenes;
using Engine.Tweens;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>
/// Fades the black image "ui_root/VideoMask", which covers the screen. Each of the two managers that derive from this runs one fade at a
/// time; a fade that is replaced never calls back. In a scene without the image, fades still take their time and call back.
/// </summary>
class MaskFader<T> : ServerSingleton<T> where T : MaskFader<T>, new()
{
    Image? VideoMask;
    Tween curTweener;

    public override void Init() => VideoMask = Scene.Find("ui_root")?.Transform.Find("VideoMask")?.Get<Image>();

    /// <summary>A running fade goes on, and overwrites the black.</summary>
    public void ShowBlackMask()
    {
        SetActive(true);
        OnAlphaChanged(1);
    }

    public void HideMask() => SetActive(false);

    /// <summary>Drops a running fade with its callback, and hides the mask. For when whoever was to lift it has ended.</summary>
    internal void DropFade()
    {
        curTweener.Kill();
        HideMask();
    }

    /// <summary>Fades from clear to black, in this many seconds.</summary>
    public void ShowFadeInEffect(Action? callback, float duration) => Fade(0, 1, callback, duration);

    /// <summary>Fades from black to clear. The mask stays active afterwards.</summary>
    public void ShowFadeOutEffect(Action? callback, float duration) => Fade(1, 0, callback, duration);

    public void OnAlphaChanged(float value)
    {
        if (VideoMask != null) VideoMask.Color = new Color(0, 0, 0, value);
    }

    void Fade(float from, float to, Action? callback, float duration)
    {
        curTweener.Kill();
        SetActive(true);
        OnAlphaChanged(from);
        curTweener = Tween.Feed(from, to, duration, OnAlphaChanged).SetEase(Ease.OutSine);
        if (callback != null) curTweener.OnComplete(callback);
    }

    void SetActive(bool active)
    {
        if (VideoMask != null) VideoMask.SceneObject.Active = active;
    }
}
