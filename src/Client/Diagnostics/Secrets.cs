using System.Buffers;
using System.Text.RegularExpressions;
using Protocol;

namespace Client.Diagnostics;

/// <summary>
/// Hides passwords, tokens and the deployment's keys in a text. Everything that is logged, cached or uploaded passes through here first:
/// the records' cipher protects nothing, since its key ships with the client. Thread-safe.
/// </summary>
static partial class Secrets
{
    /// <summary>What a secret is replaced by.</summary>
    public const string Hidden = "***";

    const string Names = "(?:passw(?:or)?d|login_flag|token|nonce)";

    /// <summary>What tells accounts and devices apart.</summary>
    const string Identities = @"\b(?:\w+_)?(?:account_key|account_id|rid|email|did|idfa|firebase_id)";

    static readonly string[] s_keys =
        [.. Deployment.Current.Secrets.SelectMany(static key => (string[])[key, Uri.EscapeDataString(key)]).Distinct()];
    static readonly SearchValues<string> s_signs = SearchValues.Create(["passw", "login_flag", "token", "nonce", .. s_keys],
        StringComparison.OrdinalIgnoreCase);

    static readonly SearchValues<string> s_identitySigns =
        SearchValues.Create([.. from name in (string[])["account_key", "account_id", "rid",
        "email", "did", "idfa", "firebase_id"] from end in "\"\\=" select name + end], StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Also hides the account's and the device's ids. For the log, which players may pass on; servers and collectors need the ids.
    /// </summary>
    public static string MaskedForLog(string? text)
    {
        var masked = Masked(text);
        if (!masked.AsSpan().ContainsAny(s_identitySigns)) return masked;
        return IdentityInQuery().Replace(IdentityInJson().Replace(masked, $"$1$2\"{Hidden}$2\""), "$1" + Hidden);
    }

    /// <summary>Null gives an empty text.</summary>
    public static string Masked(string? text)
    {
        if (text == null || !text.AsSpan().ContainsAny(s_signs)) return text ?? "";
        foreach (var key in s_keys) text = text.Replace(key, Hidden, StringComparison.Ordinal);
        return InQuery().Replace(InJson().Replace(text, $"$1$2\"{Hidden}$2\""), "$1" + Hidden);
    }

    /// <summary>For a value whose name is kept apart from it, as in a table.</summary>
    public static string Masked(string? name, string? value) => name != null && SecretName().IsMatch(name) ? Hidden : Masked(value);

    [GeneratedRegex(Names, RegexOptions.IgnoreCase)]
    private static partial Regex SecretName();

    /// <summary>
    /// Matches the value of a secret member, also in JSON nested in a string, where quotes are escaped. If the value is an array or an
    /// object, or a text that doesn't end, the whole rest is masked.
    /// </summary>
    [GeneratedRegex("(" + Names + """[^"\\]{0,40}(\\*)"\s*:)\s*(?:\2".*?(?:(?<!\\)\2"|$)|[{\[].*|[^",}\]]+)""",
        RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex InJson();

    [GeneratedRegex("(" + Names + """\w{0,40}=)[^&\s"\\]+""", RegexOptions.IgnoreCase)]
    private static partial Regex InQuery();

    [GeneratedRegex("(" + Identities + """(\\*)"\s*:)\s*(?:\2"[^"\\]*\2"|\w+)""", RegexOptions.IgnoreCase)]
    private static partial Regex IdentityInJson();

    [GeneratedRegex("(" + Identities + """=)[^&|\s"\\]+""", RegexOptions.IgnoreCase)]
    private static partial Regex IdentityInQuery();
}
