using Client.Common;
using Client.Common.Timing;
using Client.Services.Outside;
using Engine;

namespace ZVLoginService;

sealed class GoogleLogin : LoginProvider
{
    /// <summary>Gets the e-mail address of each user who signs in, and the provider's name.</summary>
    public static Callback<string, string>? EmailGetCallback;

    bool m_logined;

    static IGoogleSignIn Service => OutsideServices.Current.Google;

    protected override string ExceptionText => "Login failed, Call GoogleSignIn.SignIn Exception : ";

    public override void Logout()
    {
        if (!m_inited) return;
        Tell("Call Logout");
        m_logined = false;
        try
        {
            Service.SignOut();
        }
        catch (Exception e)
        {
            Failure("Logout Exception ：" + e.StackTrace);
        }
    }

    protected override string StartExceptionText(Exception error) => "Init failed, error=" + error.Message;

    protected override void Start(Action<string?> done)
    {
        var clientId = LoginSettings.GoogleWebClientId ?? "";
        if (clientId != "") Service.Configure(clientId);
        done(clientId == "" ? "GoogleWebClientId is null, please set in LoginSettings" : null);
    }

    protected override void SignIn(Action<Result> answer)
    {
        if (m_logined) Logout();
        Service.SignIn().ContinueWith(task => Loom.QueueOnMainThread(() => answer(Read(task))),
            TaskContinuationOptions.ExecuteSynchronously);
    }

    Result Read(Task<GoogleUser?> task)
    {
        Tell($"IsCompleted={task.IsCompleted}, IsCanceled={task.IsCanceled}, IsFaulted={task.IsFaulted}");
        if (!task.IsCompletedSuccessfully)
            return Failure("Login failed, Exception=" + task.Exception?.InnerException?.Message, isCancelled: task.IsCanceled);
        if (task.Result is not { } user) return Failure("Login failed, task is null.");
        if (string.IsNullOrEmpty(user.UserId)) return Failure("Login failed, user id is null.");
        Log.RoutineError("sign-in", $"login google success, userId={user.UserId}, displayName={user.DisplayName}");
        m_logined = true;
        if (!string.IsNullOrEmpty(user.Email)) EmailGetCallback.CallAll(user.Email, "Google");
        return new Result { userId = user.UserId, displayName = user.DisplayName, idToken = user.IdToken, accessToken = user.AuthCode };
    }
}
