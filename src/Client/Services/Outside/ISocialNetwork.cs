using Engine.Drawing;

namespace Client.Services.Outside;

sealed record SocialToken(string Text, string UserId, string[] Permissions);

/// <summary>An answer of the social network. A login also brings the token, and a request for a picture the texture.</summary>
sealed record SocialResult(string? Error = null, bool IsCancelled = false, string? Raw = null, SocialToken? Token = null,
    Texture? Texture = null);

/// <summary>The social network's client library. Each request is answered once, on the main thread.</summary>
interface ISocialNetwork
{
    bool IsInitialized { get; }
    string AppId { get; }
    string ClientToken { get; }

    /// <summary>Null while nobody is logged in.</summary>
    SocialToken? Token { get; }

    /// <summary>Whether the share dialog is in its feed mode, which app requests need.</summary>
    bool UsesFeedDialog { get; set; }

    /// <summary>When the completion runs, IsInitialized tells whether the start has worked.</summary>
    void Initialize(Action completion);

    void ActivateApp();
    void LogAppEvent(string name, float? valueToSum);
    void LogPurchase(float amount, string currency, IReadOnlyDictionary<string, object>? parameters);
    void LogIn(IReadOnlyList<string> readPermissions, Action<SocialResult?> answer);
    void LogOut();

    /// <summary>A GET or DELETE at the network's HTTP interface. The path begins with a slash.</summary>
    void Request(HttpMethod method, string path, Action<SocialResult?> answer);

    void ShareLink(Uri link, Action<SocialResult?> answer);
    void AppRequest(string? message, IReadOnlyList<string>? to, IReadOnlyList<string>? filters, string? data, string? title,
        Action<SocialResult?> answer);
}
