using Client.Services.Outside;
using Engine.Drawing;
using Done = System.Action<bool, Client.Services.Social.ResultState>;

namespace Client.Services.Social;

// The profile, friends, invitations, pictures and sharing. An answer that lacks something is logged, but still counts as a success.
sealed partial class FacebookSDKManager
{
    internal void UpdateUserProfile(Done? callback, string[] fields) => Run(NewProfileTask(fields, callback), callback);

    public void UpdateFriendsProfileOnly(Done? callback) =>
        Run(NewUserTask("get friends profile failed", "/me/friends?fields=id,name,first_name,picture", (state, result) =>
    {
        var answer = new SocialAnswer(result?.Raw);
        if (state.IsNormal && !answer["data"].Exists) answer.Complain("data in friends querying is not exist");
        else if (state.IsNormal)
        {
            if (answer["data"].Items.Count == 0) answer.Complain("data is null or empty in friends querying", link: ", ");
            SetFriends(answer["data"], Friend.OfList);
        }
        callback?.Invoke(state.IsNormal, state);
    }), callback);

    /// <summary>The list of invitations stays as it is until it is fetched again.</summary>
    internal void DeleteInviteRequest(string? id, Done? callback)
    {
        var request = Graph("delete invite request failed , state : {0}, message : {1}", HttpMethod.Delete, PathOf(id, ""),
            (state, _) => callback?.Invoke(state.IsNormal, state));
        Run(request, callback);
    }

    public void GetCurrentPicture(Action<bool, ResultState, Texture?>? callback) => GetPictureByUserId("me", callback);

    public void GetPictureByUserId(string? id, Action<bool, ResultState, Texture?>? callback) =>
        Run(NewPictureTask(id, callback), (isGood, state) => callback?.Invoke(isGood, state, null));

    /// <summary>Gives the pictures that have arrived, by friend id, and true if those are all. A user without friends gets false.</summary>
    public void GetFriendsPicture(Action<bool, Dictionary<string, Texture>?>? callback)
    {
        if (FriendList.Count > 0) Fetch();
        else UpdateUserProfile((isGood, _) =>
        {
            if (isGood) Fetch();
            else callback?.Invoke(false, null);
        }, [Fields.FRIENDS]);

        void Fetch()
        {
            var pictures = new Dictionary<string, Texture>();
            var all = new ConcurrentAsyncTaskExecutor { ExecuteFinishedCallback = isGood => callback?.Invoke(isGood, pictures) };
            foreach (var friend in FriendList) all.AddTask(NewPictureTask(friend.Id, (isGood, _, texture) =>
            {
                if (isGood && texture != null) pictures[friend.Id] = texture;
                else SocialLog.RoutineError("get friend picture failed , id : " + friend.Id);
            }));
            Run(all, (_, _) => callback?.Invoke(false, null));
        }
    }

    internal void ShareLink(string? link, Done? callback) => Run(new SocialTask("share link failed , state : {0} , message : {1}", answer =>
    {
        if (Uri.TryCreate(link, UriKind.Absolute, out var address)) Service.ShareLink(address, answer);
        else answer(new SocialResult("the link is no address"));
    }, (state, _) => callback?.Invoke(state.IsNormal, state)), callback);

    /// <summary>Sends an app request. The filter counts only if no recipients are given.</summary>
    internal void Notify(string? message, Action<bool, ResultState, InviteResult?>? callback, IReadOnlyList<string>? toIdList,
        string? title, string? data, string filter)
    {
        var request = new SocialTask("send notification failed , state : {0} , message : {1}", answer =>
        {
            Service.UsesFeedDialog = true;
            Service.AppRequest(message, toIdList, toIdList == null ? [filter] : null, data, title, answer);
        }, (state, result) => callback?.Invoke(state.IsNormal, state, InviteResult.Read(new SocialAnswer(result?.Raw))));
        Run(request, (isGood, state) => callback?.Invoke(isGood, state, null));
    }

    SocialTask NewProfileTask(string[] fields, Done? callback) =>
        NewUserTask("update user profile failed", "/me?fields=" + string.Join(',', fields), (state, result) =>
    {
        if (state.IsNormal)
        {
            var answer = new SocialAnswer(result!.Raw);
            OutputProfile(answer, fields);
            if (fields.Contains(Fields.FRIENDS)) DecodeFriends(answer["friends"]);
            if (fields.Contains(Fields.APP_REQUESTS) && answer["apprequests"].Exists) DecodeRequest(answer["apprequests"]["data"]);
        }
        callback?.Invoke(state.IsNormal, state);
    });

    /// <summary>
    /// A request whose answer the manager keeps. It counts as cancelled if the user logs out meanwhile, or his profile would come back.
    /// </summary>
    SocialTask NewUserTask(string failure, string path, Action<ResultState, SocialResult?> take) => new(failure, answer =>
    {
        var logouts = _logouts;
        Service.Request(HttpMethod.Get, path, result => answer(logouts == _logouts ? result : new SocialResult(IsCancelled: true)));
    }, take);

    static SocialTask NewPictureTask(string? id, Action<bool, ResultState, Texture?>? callback) =>
        Graph("get user picture failed , state : {0} , message : {1}", HttpMethod.Get, PathOf(id, "/picture"),
            (state, result) => callback?.Invoke(state.IsNormal, state, result?.Texture));

    static SocialTask Graph(string failure, HttpMethod method, string? path, Action<ResultState, SocialResult?> take) =>
        new(failure, answer =>
    {
        if (path != null) Service.Request(method, path, answer);
        else answer(new SocialResult("the id is no id"));
    }, take);

    /// <summary>
    /// Escapes an id, which comes from a script or an answer, so that it is one segment of the path. Null if it is empty, "." or "..".
    /// </summary>
    static string? PathOf(string? id, string rest) => id is null or "" or "." or ".." ? null : $"/{Uri.EscapeDataString(id)}{rest}";

    void OutputProfile(SocialAnswer answer, string[] fields)
    {
        foreach (var field in fields.Intersect([Fields.ID, .. Fields.Texts]))
        {
            if (!answer[field].Exists) SocialLog.Info($"key : {field} is not exist");
            if (field != Fields.ID) _profile[field] = answer[field].Text;
            else if (answer[field].Text is { } id && id != Id) SocialLog.Error("the id in result is not as same as the id in token");
        }
        if (!fields.Contains(Fields.PICTURE)) return;
        if (answer[Fields.PICTURE].Exists) _profile[Fields.PICTURE] = answer[Fields.PICTURE].DecodePictureUrl();
        else answer.Complain("the picture info is not exist");
    }

    void DecodeFriends(SocialAnswer friends)
    {
        if (!friends.Exists) friends.Complain("the friends is not exist");
        else if (!friends["data"].Exists) friends.Complain("the data of friends is not exist");
        else if (friends["data"].Items.Count == 0) SocialLog.Info("friends count is zero");
        if (friends.Exists) SetFriends(friends["data"], Friend.OfProfile);
    }

    /// <summary>A friend who is listed twice is kept once.</summary>
    void SetFriends(SocialAnswer list, Func<SocialAnswer, Friend?> read)
    {
        FriendList.Clear();
        FriendList.AddRange(list.Items.Select(read).OfType<Friend>().Distinct());
    }

    void DecodeRequest(SocialAnswer list)
    {
        if (!list.Exists) list.Complain("the data of app request is null");
        else if (list.Items.Count == 0) SocialLog.Info("request count is zero");
        InviteRequestList.Clear();
        InviteRequestList.AddRange(list.Items.Select(InviteRequest.NewRequest).OfType<InviteRequest>());
    }
}
