using System.Text.RegularExpressions;

namespace Client.Services.Consent;

/// <summary>The privacy notice as an alert of iOS. Here it never shows.</summary>
static partial class PrivacyAlert
{
    /// <summary>Start and End are the positions of the link's braces in the text as it was given.</summary>
    public readonly record struct Link(int Start, int End, string Label, string Url);

    /// <summary>The alert would call these with its button's name, and with a link's address.</summary>
    public static Action<string>? onClickButton, onClickLink;

    public static void Show(string title, string content, string btnName) { }

    /// <summary>Replaces each "{label@address}" whose address begins with "http" by its label.</summary>
    public static string ParseText(string text, out List<Link> items)
    {
        List<Link> links = [];
        items = links;
        return Braces().Replace(text, span =>
        {
            if (span.Groups[1].Value.Split('@') is not [var label, var address]
                || !address.Trim().StartsWith("http", StringComparison.Ordinal)) return span.Value;
            links.Add(new Link(span.Index, span.Index + span.Length - 1, label, address.Trim()));
            return label;
        });
    }

    [GeneratedRegex("{([^}]*)}")]
    private static partial Regex Braces();
}
