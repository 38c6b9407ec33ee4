using ScriptCallback = System.Action<object?[]>;

namespace Client.Services.Social;

// The forms for scripts. Their callback gets one array: success, state and message. After an app request, its id and its recipients follow.
sealed partial class FacebookSDKManager
{
    public void Login(ScriptCallback? callback, string[]? permissions) => Login(GetResultCallbackWrap(callback), permissions);

    public void LoginAutomatically(ScriptCallback? callback, string[]? permissions) =>
        LoginAutomatically(GetResultCallbackWrap(callback), permissions);

    public void UpdateAllProfile(ScriptCallback? callback) => UpdateUserProfile(GetResultCallbackWrap(callback), Fields.All);

    public void UpdateBaseProfile(ScriptCallback? callback) => UpdateUserProfile(GetResultCallbackWrap(callback), Fields.Base);

    public void UpdateFriendsProfile(ScriptCallback? callback) => UpdateUserProfile(GetResultCallbackWrap(callback), [Fields.FRIENDS]);

    public void UpdateInviteRequest(ScriptCallback? callback) => UpdateUserProfile(GetResultCallbackWrap(callback), [Fields.APP_REQUESTS]);

    public void DeleteInviteRequest(string? id, ScriptCallback? callback) => DeleteInviteRequest(id, GetResultCallbackWrap(callback));

    public void ShareLink(string? link, ScriptCallback? callback) => ShareLink(link, GetResultCallbackWrap(callback));

    /// <summary>Sends an app request to friends who play the game.</summary>
    public void NotifyGameFriends(string? message, ScriptCallback? callback, string[]? toIdList, string? title, string? data) =>
        Notify(message, GetInviteResultCallbackWrap(callback), toIdList, title, data, "app_users");

    /// <summary>Sends an app request to friends who don't play the game yet.</summary>
    public void InviteFriends(string? message, ScriptCallback? callback, string[]? toIdList, string? title, string? data) =>
        Notify(message, GetInviteResultCallbackWrap(callback), toIdList, title, data, "app_non_users");

    static Action<bool, ResultState> GetResultCallbackWrap(ScriptCallback? callback) =>
        (isGood, state) => callback?.Invoke([isGood, state.State, state.Message]);

    static Action<bool, ResultState, InviteResult?> GetInviteResultCallbackWrap(ScriptCallback? callback) =>
        (isGood, state, result) =>
            callback?.Invoke([isGood, state.State, state.Message, (object?)result?.RequestId ?? 0, result?.ToIdList.ToArray()]);
}
