using Client.Services.Outside;

namespace ZVLoginService;

sealed class GameCenterLogin : LoginProvider
{
    const string UnavailableUserId = "Unavailable Player Identification";

    bool m_logined;

    static IGameCenter Service => OutsideServices.Current.GameCenter;

    protected override string ExceptionText => "Login failed, Exception=";

    protected override void Start(Action<string?> done) => done(Service.LocalUser == null ? "there is no local user" : null);

    protected override void SignIn(Action<Result> answer)
    {
        var user = Service.LocalUser;
        Tell($"authenticated={user?.IsAuthenticated}, Actived={user != null}, UserId={user?.Id}, UserName={user?.Name}");
        if (m_logined && user is not { IsAuthenticated: true })
        {
            answer(Failure("GameCenter is disable", AuthError.GameCenterDisable));
            return;
        }
        m_logined = false;
        Service.Authenticate(error => answer(Read(error)));
    }

    Result Read(string? error)
    {
        Tell($"Authenticate success={error == null}");
        if (error != null) return Failure("Login failed, error=" + error);
        if (Service.LocalUser is not { IsAuthenticated: true } user) return Failure("Login failed, localUser.authenticated=false");
        if (user.Id is "" or "0" or UnavailableUserId) return Failure("Login failed, user id not right, id=" + user.Id);
        m_logined = true;
        return new Result { userId = user.Id, displayName = user.Name };
    }
}
