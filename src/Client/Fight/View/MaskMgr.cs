namespace ZorvGame;

/// <summary>The black mask over the screen. It shows nothing yet, and its fades end at once.</summary>
sealed class MaskMgr : ServerSingleton<MaskMgr>
{
    public void ShowBlackMask() { }

    public void ShowFadeInEffect(Action? callback, float duration) => callback?.Invoke();

    public void ShowFadeOutEffect(Action? callback, float duration) => callback?.Invoke();
}
