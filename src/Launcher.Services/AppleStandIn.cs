/*
 * Plays the sign-in with a made-up player, and turns outcomes other than Succeed into an
 * AppleError through ErrorOf.
 */
using System.Text;
using Client.Services.Outside;

namespace Launcher.Services;

sealed class AppleStandIn() : StandIn("apple"), IAppleSignIn
{
    bool _hasSignedIn;

    public bool IsSupported => true;

    public void Start(Action<string> onRevoked) => Note("start");

    public void SignIn(string nonce, Action<object?> onCredential, Action<AppleError> onError)
    {
        Note("sign in");
        Ask("Sign in as Orla Reed?", outcome =>
        {
            if (outcome != Outcome.Succeed)
            {
                onError(ErrorOf(outcome));
                return;
            }
            // Name and e-mail address come with the first successful sign-in since this object was
            // made; later ones give null for both. A cancelled or failed attempt returns above and
            // doesn't use up that first time.
            var isFirst = !_hasSignedIn;
            _hasSignedIn = true;
            onCredential(new AppleCredential(Mark + "apple", isFirst ? "Orla" : null, isFirst ? "orla@example.org" : null,
                Encoding.UTF8.GetBytes(Mark + "secret-identity")));
        });
    }

    /// <summary>
    /// Succeed means that the sign-in still holds, so the answer is false; true is not given.
    /// </summary>
    public void IsRevoked(string userId, Action<bool> answer, Action<AppleError> onError) => Answer(outcome =>
    {
        if (outcome == Outcome.Succeed) answer(false);
        else onError(ErrorOf(outcome));
    });

    static AppleError ErrorOf(Outcome outcome) =>
        outcome == Outcome.Cancel ? new AppleError("Canceled", "the player gave up", IsCancelled: true) : new AppleError("Failed", Trouble);
}
