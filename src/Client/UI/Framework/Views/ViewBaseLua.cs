using Client.Common;

namespace Client.UI.Framework.Views;

/// <summary>The base of a script window. Input in such a window goes to the scripts' callbacks, not to the message bus.</summary>
sealed class ViewBaseLua : ViewBase
{
    /// <summary>Called once, when the window has woken and is laid out.</summary>
    public Callback? InitFinishCallback;

    protected override void Awake()
    {
        base.Awake();
        var callback = InitFinishCallback;
        InitFinishCallback = null;
        callback?.Invoke();
    }
}
