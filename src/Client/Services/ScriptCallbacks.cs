using Advertisement;
using Client.Common;
using Client.Services.Analytics;
using Client.Services.Consent;
using Client.Services.Social;
using ZVLoginService;

namespace Client.Services;

/// <summary>
/// Services and windows outlive a reload, and may answer long after it. This keeps their answers from the scripts that have been closed.
/// </summary>
static class ScriptCallbacks
{
    static int s_reloadCount;

    /// <summary>Wraps a callback, so that it does nothing after the next reload.</summary>
    public static Callback<T>? UntilReload<T>(Callback<T>? callback)
    {
        var count = s_reloadCount;
        return callback == null ? null : value =>
        {
            if (count == s_reloadCount) callback(value);
        };
    }

    /// <inheritdoc cref="UntilReload{T}"/>
    public static Action? UntilReload(Action? callback)
    {
        var count = s_reloadCount;
        return callback == null ? null : () =>
        {
            if (count == s_reloadCount) callback();
        };
    }

    public static void Release()
    {
        s_reloadCount++;
        MaxSDKUtil.ReleaseScriptCallbacks();
        FirebaseUtil.ReleaseScriptCallbacks();
        StatFacebook.ReleaseScriptCallbacks();
        AIHelpUtil.ReleaseScriptCallbacks();
        LoginManager.ReleaseScriptCallbacks();
        FacebookSDKManager.GetInstance().CancelAllTask();
        VideoAdvertisementManager.Instance?.Abandon();
        VideoAdvertisementManager.Instance = null;
    }
}
