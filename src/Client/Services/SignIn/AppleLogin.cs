/*
 * Signs players in through the platform's Apple service and turns its answers into the results
 * that LoginProvider expects. Start registers for revocation notices, SignIn makes a nonce and
 * asks for a credential, and Read converts that credential and remembers the user's name.
 * CheckCredentialRevoked asks separately whether an earlier authorisation still holds.
 */
using System.Text;
using Client.Common;
using Client.Services.Outside;
using Engine;

namespace ZVLoginService;

sealed class AppleLogin : LoginProvider
{
    /// <summary>Gets the e-mail address of each user who signs in, and the provider's name.</summary>
    public static Callback<string, string>? EmailGetCallback;

    /// <summary>
    /// Read only when a notice arrives, so it may be set before or after Start, and null turns the
    /// notices off.
    /// </summary>
    Callback<AuthType>? m_revokedCallback;

    public bool IsSupported => Service.IsSupported;

    static IAppleSignIn Service => OutsideServices.Current.Apple;

    public void SetAuthRevokedCallback(Callback<AuthType>? callback) => m_revokedCallback = callback;

    /// <summary>Calls back true only if the service says that the user has revoked the authorisation.</summary>
    public void CheckCredentialRevoked(string? userId, Callback<bool> callback)
    {
        // Keeps the callback from running twice. If the callback itself throws inside the try
        // block, the flag is already set, the filter lets the exception pass, and no second answer
        // is given.
        var isAnswered = false;
        try
        {
            if (!m_inited || string.IsNullOrEmpty(userId)) Answer(false);
            else Service.IsRevoked(userId, Answer,
                error => Fail($"Error while trying to get credential state, ErrorCode={error.Code}, Error={error.Text}"));
        }
        catch (Exception e) when (!isAnswered)
        {
            Fail("CheckCredentialRevoked failed, Exception=" + e.StackTrace);
        }

        void Fail(string text)
        {
            Failure(text);
            Answer(false);
        }

        void Answer(bool isRevoked)
        {
            // Must be set before the callback runs, or an exception from it would count as a
            // failed check.
            isAnswered = true;
            callback(isRevoked);
        }
    }

    protected override void Start(Action<string?> done)
    {
        // Registers only where the service is supported; elsewhere the start ends with an error
        // text instead of null.
        if (IsSupported) Service.Start(OnCredentialsRevoked);
        done(IsSupported ? null : "unsupported the platform");
    }

    void OnCredentialsRevoked(string error)
    {
        Tell("OnCredentialsRevoked, error=" + error);
        m_revokedCallback?.Invoke(AuthType.Apple);
    }

    protected override void SignIn(Action<Result> answer)
    {
        // The service gets only the hash, while the raw nonce travels on in the result, so that
        // whoever checks the ID token can compare the two.
        var rawNonce = LoginUtils.RandomString(32);
        Service.SignIn(LoginUtils.SHA256(rawNonce), credential => answer(credential switch
        {
            AppleCredential apple => Read(apple, rawNonce),
            null => Failure("login failed, credential is null"),
            _ => Failure("login failed, can not convert ICredential to IAppleIDCredential."),
        }), error => answer(Failure($"login failed, errorCode={error.Code}, error={error.Text}", isCancelled: error.IsCancelled)));
    }

    /// <summary>The service tells a user's name only once, so it is kept in the preferences.</summary>
    Result Read(AppleCredential credential, string rawNonce)
    {
        Tell($"LoginWithAppleId success, userId={credential.User}, displayName={credential.GivenName}");
        if (!string.IsNullOrEmpty(credential.Email)) EmailGetCallback.CallAll(credential.Email, "Apple");
        var key = "AppleUserName_" + credential.User;
        // A missing name must not overwrite the stored one. If the first sign-in brings "Ann" and
        // the next brings null, the result still says "Ann"; a user whose name was never stored
        // gets "****".
        if (!string.IsNullOrEmpty(credential.GivenName)) Preferences.Set(key, credential.GivenName);
        return new Result
        {
            userId = credential.User,
            displayName = Preferences.GetText(key, "****"),
            rawNonce = rawNonce,
            idToken = Encoding.UTF8.GetString(credential.IdentityToken),
        };
    }
}
