using Client.Common.Json;
using Client.Diagnostics;
using Client.Services.Analytics;
using Client.Services.Outside;

namespace ZVLoginService;

/// <summary>
/// Signs in at the social network, and then asks it for the user's name. Its start waits until scripts have started that service.
/// </summary>
sealed class FacebookLogin : LoginProvider
{
    const int NameSeconds = 10;

    static ISocialNetwork Service => OutsideServices.Current.Social;

    public override void Logout() => Service.LogOut();

    protected override string StartedText => Service.IsInitialized ? "Init success !" : base.StartedText;

    protected override string StartExceptionText(Exception error) => "facebook init exception : " + error.StackTrace;

    protected override void Start(Action<string?> done) =>
        StatFacebook.SetFBLoginCallback(() => done(Service.IsInitialized ? null : "the service hasn't started"));

    protected override void SignIn(Action<Result> answer)
    {
        if (Service.Token != null) Logout();
        Service.LogIn([], result =>
        {
            if (result == null) answer(Failure("login failed, result is null"));
            else if (!string.IsNullOrEmpty(result.Error)) answer(Failure("login error : " + result.Error));
            else if (result.IsCancelled) answer(Failure("login cancelled", isCancelled: true));
            else if (result.Token == null) answer(Failure("login failed, AccessToken is null"));
            else RequestUserName(result.Token, retries: 1, answer);
        });
    }

    /// <summary>The sign-in counts even if the name can't be had.</summary>
    void RequestUserName(SocialToken token, int retries, Action<Result> answer)
    {
        var query = new Dictionary<string, string> { ["fields"] = "name", ["access_token"] = token.Text };
        LoginUtils.HttpGet(OutsideServices.SocialAddress + Uri.EscapeDataString(token.UserId), query, NameSeconds, (isGood, text) =>
        {
            // A refusal may quote the token.
            Tell($"RequestUserName finish, success={isGood}, data={(token.Text == "" ? text : text.Replace(token.Text, Secrets.Hidden))}");
            if (!isGood && retries > 0)
            {
                RequestUserName(token, retries - 1, answer);
                return;
            }
            var name = "";
            string? problem = null;
            if (!isGood) problem = "[FacebookLogin] RequestUserName finish, success=False";
            else if (new JSONObject(text) is not { IsTable: true } user)
                problem = "[FacebookLogin] RequestUserName failed, parse json failed";
            else if (user["name"] is { IsString: true } told) name = told.AsString;
            answer(new Result(message: problem) { userId = token.UserId, accessToken = token.Text, displayName = name });
        });
    }
}
