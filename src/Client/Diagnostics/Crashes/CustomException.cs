using System.Text.RegularExpressions;

namespace Client.Diagnostics.Crashes;

/// <summary>
/// An exception with a made-up first frame. Crash services group reports by that frame, so it names the script line or the report's title.
/// </summary>
sealed partial class CustomException(string message, string stackTrace) : Exception(message)
{
    const int LongestTitle = 100;

    public override string StackTrace => stackTrace;

    public static CustomException Titled(string title, string message, string stackTrace)
    {
        var name = string.Concat(title.Replace(' ', '_').Where(static c => c == '_' || char.IsAsciiLetterOrDigit(c)).Take(LongestTitle));
        return new CustomException(message, name == "" ? stackTrace : $"Ex.Ex_{name}{Environment.NewLine}{stackTrace}");
    }

    /// <summary>Splits the text of a script error: its C# frames become the stack, and all else the message.</summary>
    public static CustomException OfScript(string text)
    {
        var lines = text.Split(["\r\n", "\n"], StringSplitOptions.None)
            .ToLookup(static line => line.TrimStart().StartsWith("at ", StringComparison.Ordinal));
        var message = string.Join(Environment.NewLine, lines[false]);
        var stack = string.Join(Environment.NewLine, lines[true]).Replace("[0x00000] in <00000000000000000000000000000000>:0", "");
        var place = ((Regex[])[InFile(), InChunk(), InModule()]).Select(form => form.Match(message))
            .FirstOrDefault(static match => match.Success);
        return new CustomException(message,
            place == null ? stack : $"Lua.Lua_{place.Groups[1]}_Line{place.Groups[2]}(){Environment.NewLine}{stack}");
    }

    [GeneratedRegex(@"(\w*)\.lua:(\d+)")]
    private static partial Regex InFile();

    [GeneratedRegex("""\[string.*/(\w+)"\]:(\d+)""")]
    private static partial Regex InChunk();

    /// <summary>As in "ui/main/loginview:42:".</summary>
    [GeneratedRegex(@"(\w+):(\d+):")]
    private static partial Regex InModule();
}
