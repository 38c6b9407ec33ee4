using Client.Common;
using Client.Script;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.Services;

/// <summary>
/// Stand-in for a browser inside the window: it keeps its frame and callbacks, and shows its pages in the system's browser.
/// </summary>
sealed class WebView : Behaviour
{
    /// <summary>In screen pixels, from the top-left corner.</summary>
    public Rect Frame { get; set; }

    /// <summary>If set, the view follows this rectangle in place of Frame.</summary>
    public RectTransform? ReferenceRectTransform { get; set; }

    public bool ShowsSpinner { get; set; } = true;
    public Color BackgroundColor { get; set; } = Color.White;
    public string Url { get; private set; } = "";

    /// <summary>Gets the path and the value of a link whose scheme is "help".</summary>
    public Callback<string, string>? MessageReceived { get; set; }

    public Callback<bool, string>? PageFinished { get; set; }

    /// <summary>Opens a page. A link whose scheme is "help" is a message to the game instead.</summary>
    public void Load(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var link) && link.Scheme == "help")
        {
            var pairs = link.Query.TrimStart('?').Split('&');
            var found = Array.Find(pairs, static pair => pair.StartsWith("key=", StringComparison.Ordinal));
            var key = found?["key=".Length..] ?? "";
            MessageReceived?.Invoke(link.Host,
                link.Host switch { "jump" => System.Net.WebUtility.UrlDecode(key), "open_url" => Uri.UnescapeDataString(key), _ => "" });
            return;
        }
        Url = url;
        var isOpen = ZVUtil.TryOpenURL(url);
        PageFinished?.Invoke(isOpen, url);
    }
}
