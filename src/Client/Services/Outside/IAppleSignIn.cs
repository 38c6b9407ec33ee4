namespace Client.Services.Outside;

/// <summary>Name and e-mail address come only with a user's first sign-in.</summary>
sealed record AppleCredential(string User, string? GivenName, string? Email, byte[] IdentityToken);

sealed record AppleError(string Code, string Text, bool IsCancelled = false);

/// <summary>Answers come on the main thread.</summary>
interface IAppleSignIn
{
    bool IsSupported { get; }

    void Start(Action<string> onRevoked);

    /// <summary>
    /// Asks for the full name and the e-mail address. The credential is an AppleCredential, unless the user has picked another kind.
    /// </summary>
    void SignIn(string nonce, Action<object?> onCredential, Action<AppleError> onError);

    void IsRevoked(string userId, Action<bool> answer, Action<AppleError> onError);
}
