using System.Text.Json;

namespace Engine.Content;

/// <summary>Puts a mistake in a JSON file into words.</summary>
public static class JsonMistake
{
    /// <summary>
    /// The library's own messages count lines from 0, and only some of them name the place. Some give advice to programmers, too.
    /// </summary>
    public static string Describe(JsonException error)
    {
        if (error.LineNumber is not { } line) return error.Message;
        var place = error.Path is null or "$" ? "" : $", {error.Path}";
        return $"line {line + 1}{place}: {error.Message.Split([" Path: ", " LineNumber: ", " Change the reader options."], 2, default)[0]}";
    }
}
