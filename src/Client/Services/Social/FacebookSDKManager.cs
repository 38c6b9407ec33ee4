using Client.Services.Outside;
using Done = System.Action<bool, Client.Services.Social.ResultState>;

namespace Client.Services.Social;

/// <summary>
/// The social network for scripts: logging in, and the user's token, profile, friends and invitations. Each request calls back once, with
/// whether it succeeded and its state; while the manager is disabled it fails at once. Main thread only.
/// </summary>
sealed partial class FacebookSDKManager
{
    static readonly string[] sDefaultPermissionList = ["public_profile", "email", "user_friends"];
    static readonly FacebookSDKManager sInstance = new();

    readonly Dictionary<string, string?> _profile = [];         // by field
    SocialToken? mToken;
    bool mIsEnable = true;

    /// <summary>Tells whether the user who asked for something is still logged in when its answer comes.</summary>
    int _logouts;

    FacebookSDKManager() { }

    public string? Id => mToken?.UserId;
    public string? Name => _profile.GetValueOrDefault(Fields.NAME);
    public string? Email => _profile.GetValueOrDefault(Fields.EMAIL);
    public string? PictureUrl => _profile.GetValueOrDefault(Fields.PICTURE);
    public string? FirstName => _profile.GetValueOrDefault(Fields.FIRST_NAME);
    public string? LastName => _profile.GetValueOrDefault(Fields.LAST_NAME);
    public string? MiddleName => _profile.GetValueOrDefault(Fields.MIDDLE_NAME);
    public string? NameFormat => _profile.GetValueOrDefault(Fields.NAME_FORMAT);
    public string? ShortName => _profile.GetValueOrDefault(Fields.SHORT_NAME);
    public string? Token => mIsEnable ? mToken?.Text : null;

    public List<string> ValidPermissionList { get; } = [];
    public List<Friend> FriendList { get; } = [];
    public List<InviteRequest> InviteRequestList { get; } = [];
    public string[] ValidPermissions => [.. ValidPermissionList];
    public Friend[] Friends => [.. FriendList];
    public InviteRequest[] InviteRequests => [.. InviteRequestList];

    public bool IsLogined => Service.Token != null;
    public bool IsInitialized => Service.IsInitialized;

    static ISocialNetwork Service => OutsideServices.Current.Social;

    public static FacebookSDKManager GetInstance() => sInstance;

    public void Enable() => mIsEnable = true;

    public void Disable() => mIsEnable = false;

    public bool IsEnable() => mIsEnable;

    /// <summary>The requests stay under way, but call back no more.</summary>
    public void CancelAllTask() => AsyncTask.CancelAll();

    public void Init(Action? callback)
    {
        if (mIsEnable) NewInitTask(callback).Request();
        else callback?.Invoke();
    }

    /// <summary>Without permissions, those for the profile, the e-mail address and the friends are asked for.</summary>
    internal void Login(Done? callback, IReadOnlyList<string>? permissions) => Run(NewLoginTask(callback, permissions), callback);

    /// <summary>Starts the library and logs in, as far as that is still needed, and then fetches the whole profile.</summary>
    internal void LoginAutomatically(Done? callback, IReadOnlyList<string>? permissions)
    {
        var chain = new SerialAsyncTaskExecutor();
        var isAnswered = false;
        if (!IsInitialized) chain.AddTask(NewInitTask(null));
        if (!IsLogined) chain.AddTask(NewLoginTask(null, permissions));
        else if (mIsEnable) TryGetToken();          // the sign-in provider has logged in, and the profile is checked against that id
        chain.AddTask(NewProfileTask(Fields.All, (isGood, state) =>
        {
            isAnswered = true;
            callback?.Invoke(isGood, state);
        }));
        chain.ExecuteFinishedCallback = _ =>
        {
            if (!isAnswered) callback?.Invoke(false, ResultState.Failure);
        };
        Run(chain, callback);
    }

    public void Logout()
    {
        Service.LogOut();
        _logouts++;
        mToken = null;
        _profile.Clear();
        ValidPermissionList.Clear();
        FriendList.Clear();
        InviteRequestList.Clear();
    }

    void Run(AsyncTask task, Done? onDisabled)
    {
        if (mIsEnable) task.Request();
        else onDisabled?.Invoke(false, ResultState.Failure);
    }

    InitTask NewInitTask(Action? callback) => new(() =>
    {
        TryGetToken();
        callback?.Invoke();
    });

    SocialTask NewLoginTask(Done? callback, IReadOnlyList<string>? permissions) =>
        new("login failed , state : {0} , message : {1}",
            answer => Service.LogIn(permissions ?? sDefaultPermissionList, answer), (state, _) =>
        {
            TryGetToken();
            callback?.Invoke(state.IsNormal, state);
        });

    void TryGetToken()
    {
        if (Service.Token is not { } token) return;
        mToken = token;
        ValidPermissionList.Clear();
        ValidPermissionList.AddRange(token.Permissions);
    }
}
