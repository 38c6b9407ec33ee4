using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Has the system open web and mail addresses and local folders, and nothing else. Addresses come from servers, and any other could start a
/// program.
/// </summary>
static class AddressOpener
{
    /// <summary>Returns false if the address isn't opened.</summary>
    public static bool Open(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme is "http" or "https" or "mailto" || IsPlainFolder(uri))
            && SDL_OpenURL(uri.Scheme == "mailto" ? PlainMail(uri) : uri.AbsoluteUri);

    /// <summary>Keeps only the fields of plain mail. With others, an address could attach a file of the player's.</summary>
    static string PlainMail(Uri uri)
    {
        var parts = uri.AbsoluteUri.Split('#')[0].Split('?', 2);
        var fields = (parts.Length > 1 ? parts[1].Split('&') : []).Select(static field => field.Split('=', 2))
            .Where(static field => field.Length == 2 && field[0].ToLowerInvariant() is "subject" or "body" or "cc" or "bcc")
            .Select(static field => $"{field[0]}={Uri.EscapeDataString(Uri.UnescapeDataString(field[1]))}");
        return $"{parts[0]}?{string.Join('&', fields)}".TrimEnd('?');
    }

    /// <summary>On macOS a folder with an ending, such as ".app", may be a program.</summary>
    static bool IsPlainFolder(Uri uri) =>
        uri is { IsFile: true, Host: "" } && Directory.Exists(uri.LocalPath)
            && !(OperatingSystem.IsMacOS() && Path.HasExtension(uri.LocalPath.TrimEnd('/')));
}
