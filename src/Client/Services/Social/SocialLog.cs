using System.Text.RegularExpressions;
using Client.Diagnostics;
using Client.Services.Outside;
using Engine;

namespace Client.Services.Social;

/// <summary>The log lines of the social network's manager. They quote raw answers, so tokens and e-mail addresses are taken out.</summary>
static partial class SocialLog
{
    const string Channel = "social", Colon = " : ";

    public static void Info(string text) => Log.Info(Channel, Line(text));

    public static void Warning(string text) => Log.Warning(Channel, Line(text));

    /// <param name="separator">What stands between the manager's name and the text.</param>
    public static void Error(string text, string separator = Colon) => Log.Error(Channel, Line(text, separator));

    /// <summary>For a player who gives up, and for a line that only follows up on an error.</summary>
    public static void RoutineError(string text) => Log.RoutineError(Channel, Line(text));

    static string Line(string text, string separator = Colon)
    {
        if (OutsideServices.Current.Social.Token is { Text.Length: > 0 } token) text = text.Replace(token.Text, Secrets.Hidden);
        return "FacebookSDKManager" + separator + Email().Replace(Secrets.Masked(text), "$1" + Secrets.Hidden);
    }

    [GeneratedRegex("""("email"\s*:\s*")[^"]*""")]
    private static partial Regex Email();
}
