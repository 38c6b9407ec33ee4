using Client.Common;
using Engine;

namespace ZVLoginService;

/// <summary>Talks to one sign-in service. Each start and each sign-in is answered once, on the main thread.</summary>
abstract class LoginProvider
{
    const string Channel = "sign-in";

    public sealed record Result(AuthError errCode = AuthError.None, string? message = null)
    {
        public string? userId, displayName, idToken, accessToken, rawNonce;
    }

    protected bool m_inited;

    string Prefix => $"[{GetType().Name}] ";

    public void Init(Callback<bool> callback)
    {
        if (m_inited)
        {
            callback(true);
            return;
        }
        var isAnswered = false;
        var successText = StartedText;
        try
        {
            Start(problem => Finish(problem == null ? null : "Init failed, " + problem));
        }
        catch (Exception e) when (!isAnswered)
        {
            Finish(StartExceptionText(e));
        }

        void Finish(string? failure)
        {
            isAnswered = true;
            m_inited = failure == null;
            if (failure == null) Tell(successText);
            else Failure(failure);
            callback(m_inited);
        }
    }

    public void Login(Callback<Result> callback)
    {
        if (!m_inited)
        {
            callback(Failure("Login failed, not inited" + (this is GoogleLogin ? "" : " !"), AuthError.Uninitialized));
            return;
        }
        Tell("start login ...");
        var isAnswered = false;
        try
        {
            SignIn(result =>
            {
                isAnswered = true;
                callback(result);
            });
        }
        catch (Exception e) when (!isAnswered)          // an exception of the callback itself must not lead to a second answer
        {
            callback(Failure(ExceptionText + e.StackTrace));
        }
    }

    public virtual void Logout() { }

    /// <summary>The failure text for an exception of the service; the stack follows it.</summary>
    protected virtual string ExceptionText => "login failed, Exception=";

    /// <summary>The line for a start that succeeds. It is read before the start.</summary>
    protected virtual string StartedText => "Init succeed !";

    protected virtual string StartExceptionText(Exception error) => "Init failed, Exception=" + error.StackTrace;

    /// <summary>Calls done with null once the service can be used, or with the reason why it can't.</summary>
    protected abstract void Start(Action<string?> done);

    protected abstract void SignIn(Action<Result> answer);

    protected void Tell(string text) => Log.Info(Channel, Prefix + text);

    /// <summary>Logs a failure and returns its result. A player who gives up is part of a healthy run.</summary>
    protected Result Failure(string text, AuthError code = AuthError.Unknown, bool isCancelled = false)
    {
        if (isCancelled) Log.RoutineError(Channel, Prefix + text);
        else Log.Error(Channel, Prefix + text);
        return new Result(code, Prefix + text);
    }
}
