/*
 * Plays the social network, with questions in place of its dialogs and requests that go to the
 * sample server. Calls that answer with a SocialResult pass through Succeeding, which deals with
 * Fail and Cancel in one place and runs the given step for Succeed. LogIn sets Token, which Send
 * adds to later requests and LogOut clears.
 */
using System.Collections;
using Client.Services.Outside;
using Engine.Drawing.Formats;
using Engine.Web;

namespace Launcher.Services;

/// <summary>
/// Sends its requests over real HTTP to the sample server, which plays the network. Its start can dawdle, but doesn't fail.
/// </summary>
sealed class SocialStandIn() : StandIn("social"), ISocialNetwork
{
    const string TokenText = Mark + "secret-social";
    const int TimeOutSeconds = 10;

    public bool IsInitialized { get; private set; }
    public string AppId => OutsideServices.Settings.SocialAppId;
    public string ClientToken => OutsideServices.Settings.SocialClientToken;
    public SocialToken? Token { get; private set; }
    public bool UsesFeedDialog { get; set; }

    public void Initialize(Action completion)
    {
        Note("start");
        // The outcome is ignored, so Fail and Cancel start it too; with Silent this isn't called,
        // and it stays unstarted.
        Answer(_ =>
        {
            IsInitialized = true;
            completion();
        });
    }

    public void ActivateApp() => Note("the app is active");

    public void LogAppEvent(string name, float? valueToSum) => Note(FormattableString.Invariant($"event {name} {valueToSum}"));

    public void LogPurchase(float amount, string currency, IReadOnlyDictionary<string, object>? parameters) =>
        Note(FormattableString.Invariant($"purchase {amount} {currency} {List(parameters)}"));

    public void LogIn(IReadOnlyList<string> readPermissions, Action<SocialResult?> answer)
    {
        Note($"log in with [{string.Join(", ", readPermissions)}]");
        Ask("Log in as Orla Reed?", Succeeding(answer, () =>
        {
            // Set before the answer, so that the receiver can already send requests with it. The
            // permissions are copied, so later changes to the caller's list don't reach the token.
            Token = new SocialToken(TokenText, Mark + "orla", [.. readPermissions]);
            answer(new SocialResult(Raw: $$"""{"access_token":"{{TokenText}}"}""", Token: Token));
        }));
    }

    public void LogOut()
    {
        Note("log out");
        Token = null;
    }

    public void Request(HttpMethod method, string path, Action<SocialResult?> answer)
    {
        Note($"{method} {path}");
        // Two stages: the set outcome and delay come first, and Succeed alone goes on to real
        // HTTP, which can still fail by itself.
        Answer(Succeeding(answer, () => StandInScreen.Instance.StartRoutine(Send(method, path, answer))));
    }

    public void ShareLink(Uri link, Action<SocialResult?> answer)
    {
        Note("share " + link);
        Ask($"Share {link}?", Succeeding(answer, () => answer(new SocialResult(Raw: """{"posted":true}"""))));
    }

    public void AppRequest(string? message, IReadOnlyList<string>? to, IReadOnlyList<string>? filters, string? data, string? title,
        Action<SocialResult?> answer)
    {
        Note($"app request to [{string.Join(", ", to ?? filters ?? [])}]");
        // Without named recipients, two made-up friends stand in, even if filters were given:
        // "standin-bram,standin-wren".
        var recipients = string.Join(',', to ?? [Mark + "bram", Mark + "wren"]);
        var sent = $$"""{"request":"{{Mark}}request","to":"{{recipients}}"}""";
        Ask($"Send \"{message}\"?", Succeeding(answer, () => answer(new SocialResult(Raw: sent))));
    }

    /// <summary>Like the real network's, a cancelled answer may hold the token.</summary>
    static Action<Outcome> Succeeding(Action<SocialResult?> answer, Action succeed) => outcome =>
    {
        // Silent doesn't get here, so the last branch is Cancel.
        if (outcome == Outcome.Succeed) succeed();
        else if (outcome == Outcome.Fail) answer(new SocialResult(Trouble));
        else answer(new SocialResult(IsCancelled: true, Raw: $$"""{"cancelled":true,"access_token":"{{TokenText}}"}"""));
    };

    IEnumerator Send(HttpMethod method, string path, Action<SocialResult?> answer)
    {
        // The path's first character, its slash, is cut off: "/me" gives "me?access_token=" and
        // "/me?fields=id" gives "me?fields=id&access_token=", each followed by the token. That is
        // read at sending, so after a log-out it is empty.
        var address = $"{OutsideServices.SocialAddress}{path[1..]}{(path.Contains('?') ? '&' : '?')}access_token={Token?.Text}";
        // DELETE is kept; other methods go out as GET.
        using var request = method == HttpMethod.Delete
            ? WebRequest.Delete(address, TimeOutSeconds)
            : WebRequest.Get(address, TimeOutSeconds);
        yield return request;
        var isPicture = path.EndsWith("/picture", StringComparison.Ordinal);
        // If the request has no Error text, the message is made of the status and the body, such
        // as "404 no such user".
        if (!request.IsSuccess) answer(new SocialResult(request.Error ?? $"{request.Status} {request.Text}"));
        else if (isPicture) answer(new SocialResult(Raw: "{}", Texture: PictureFile.Read(request.Bytes)));
        else answer(new SocialResult(Raw: request.Text));
    }
}
