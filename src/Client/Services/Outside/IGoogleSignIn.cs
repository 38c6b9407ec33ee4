namespace Client.Services.Outside;

sealed record GoogleUser(string? UserId, string? DisplayName, string? Email, string? IdToken, string? AuthCode);

interface IGoogleSignIn
{
    /// <summary>Also asks for the user's e-mail address and an ID token.</summary>
    void Configure(string webClientId);

    /// <summary>The task ends on a thread of the service. It is cancelled if the player gives up.</summary>
    Task<GoogleUser?> SignIn();

    void SignOut();
}
