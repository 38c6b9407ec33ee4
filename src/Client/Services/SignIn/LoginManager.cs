using Client.Common;
using Client.Diagnostics;
using Client.Services;
using Client.Services.Outside;
using Engine.Objects;

namespace ZVLoginService;

/// <summary>
/// Lets scripts sign the player in with an outside account. What becomes of that account is their business. Main thread only.
/// </summary>
sealed class LoginManager : Behaviour
{
    static LoginManager? m_instance;
    static Callback<AuthType>? m_revokedCallback;

    readonly Dictionary<AuthType, LoginProvider> _providers = new()
    {
        [AuthType.Google] = new GoogleLogin(), [AuthType.Facebook] = new FacebookLogin(), [AuthType.Apple] = new AppleLogin(),
        [AuthType.GameCenter] = new GameCenterLogin(),
    };

    bool m_inited;

    public static LoginManager instance
    {
        get
        {
            if (m_instance == null)
                m_instance = new SceneObject(nameof(LoginManager)) { SurvivesSceneSwitch = true }.Add<LoginManager>();
            return m_instance;
        }
    }

    /// <summary>Whether all supported providers have started.</summary>
    public static bool inited => instance.m_inited;

    public static bool IsSupported(AuthType type) => OutsideServices.ArePresent && type is AuthType.Google or AuthType.Facebook;

    public static void SetAuthRevokedCallback(Callback<AuthType>? callback) => m_revokedCallback = callback;

    /// <summary>
    /// Starts the supported providers, and tells once whether all have started. Call ZVUtil.InitSdk too: one of them waits for it.
    /// </summary>
    public static void Init(Callback<bool>? callback)
    {
        if (inited)
        {
            callback?.Invoke(true);
            return;
        }
        callback = ScriptCallbacks.UntilReload(callback);
        var pending = 1;
        var allOk = true;
        foreach (var (_, provider) in instance._providers.Where(static entry => IsSupported(entry.Key)))
        {
            pending++;
            provider.Init(Started);
        }
        Started(true);

        void Started(bool isOk)
        {
            allOk &= isOk;
            if (--pending > 0) return;
            Debuger.Log($"[LoginManager] All Init succeed={allOk}");
            instance.m_inited = allOk;
            callback?.Invoke(allOk);
        }
    }

    public static void Login(AuthType type, Callback<AuthInfo>? callback)
    {
        callback = ScriptCallbacks.UntilReload(callback);
        if (!instance._providers.TryGetValue(type, out var provider))
            Answer(new(AuthError.Unknown, $"[LoginManager] There is no provider {type}"));
        else provider.Login(Answer);

        void Answer(LoginProvider.Result result) =>
            callback?.Invoke(new AuthInfo
            {
                type = type, userId = result.userId, displayName = result.displayName, errCode = result.errCode, message = result.message
            });
    }

    public static void Logout(AuthType type) => instance._providers.GetValueOrDefault(type)?.Logout();

    internal static void ReleaseScriptCallbacks() => m_revokedCallback = null;

    protected override void Awake() =>
        ((AppleLogin)_providers[AuthType.Apple]).SetAuthRevokedCallback(static type => m_revokedCallback?.Invoke(type));
}
