/*
 * Plays the Google sign-in as a task: Succeed completes it with a made-up user, Cancel cancels it,
 * Fail gives it an exception, and Silent leaves it open for good.
 */
using Client.Services.Outside;

namespace Launcher.Services;

/// <summary>Answers on a worker thread.</summary>
sealed class GoogleStandIn() : StandIn("google"), IGoogleSignIn
{
    public void Configure(string webClientId) => Note("configure");

    public Task<GoogleUser?> SignIn()
    {
        Note("sign in");
        // Completed on the worker thread, where code that awaits it without a synchronization
        // context may go on.
        var answer = new TaskCompletionSource<GoogleUser?>();
        Ask("Sign in as Orla Reed?", OnWorker(outcome =>
        {
            if (outcome == Outcome.Succeed)
                answer.SetResult(new GoogleUser(Mark + "google", "Orla Reed", "orla@example.org", Mark + "secret-id",
                    Mark + "secret-code"));
            else if (outcome == Outcome.Cancel) answer.SetCanceled();
            else answer.SetException(new InvalidOperationException(Trouble));
        }));
        return answer.Task;
    }

    public void SignOut() => Note("sign out");
}
