using System.Security.Cryptography;
using System.Text.Json;
using Engine;
using Engine.Content;
using Engine.Objects;

namespace Client.App;

/// <summary>
/// Checks the content that came with the program. No download can mend it, and without it the client can't even show its error box.
/// </summary>
static class Installation
{
    /// <summary>Written by "dotnet publish". Each line has a SHA-256, a space, and a path in the content folder.</summary>
    const string SumsFile = "sums.txt";

    /// <summary>Without one of these, the player would face an empty window, at the start or in a battle.</summary>
    static readonly string[] s_templates =
    [
        "prefab/ui/UI_root", "prefab/ui/UICamera", "BaseCameraRoot", "fight/FightGame", "fight/panel_init", "fight/ui_root",
        "prefab/ui/ui_window/Loading_uiwindow", "prefab/ui/ui_window/Error_uiwindow", "prefab/ui/ui_window/PrivacyAsk_uiwindow",
    ];

    /// <summary>Whether the program was made by "dotnet publish". It then writes nothing beside itself.</summary>
    public static bool IsPublished => File.Exists(Path.Combine(Folders.Content, SumsFile));

    /// <summary>Throws an InvalidDataException whose message is meant for the player. The host must be running.</summary>
    public static void Check()
    {
        var damaged = IsPublished
            ? FindChangedFile(Folders.Content)
            : FindBrokenTable() ?? FindBrokenTemplate();
        if (damaged != null)
            throw new InvalidDataException($"A file of the game is damaged or missing. Please install the game again.\n{damaged}");
    }

    public static string? FindChangedFile(string content)
    {
        var sums = Path.Combine(content, SumsFile);
        foreach (var line in File.ReadLines(sums))
        {
            if (line.Split(' ', 2) is not [var sum, var name]) return sums;
            var path = Path.GetFullPath(Path.Combine(content, name));
            if (!File.Exists(path)) return $"{path} is missing";
            if (Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(path))) != sum)
                return $"{path} differs from its entry in {SumsFile}";
        }
        return null;
    }

    // The repository has no sums, because its files are edited. There, a file counts as damaged if it can't be read.

    static string? FindBrokenTable()
    {
        foreach (var path in Folders.FilesIn(Path.Combine(Folders.Content, "resources", "Config"), "*.json"))
        {
            try
            {
                var options = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
                JsonDocument.Parse(File.ReadAllText(path), options).Dispose();
            }
            catch (JsonException error)
            {
                return $"{path}: {JsonMistake.Describe(error)}";
            }
        }
        return null;
    }

    /// <summary>A template whose parts are broken still loads, so its errors are taken from the log.</summary>
    static string? FindBrokenTemplate()
    {
        string? firstError = null;
        void Hear(LogLine line) => firstError ??= line is { IsFailure: true, Channel: "content" } ? line.Text : null;
        Log.Written += Hear;
        var missing = Array.Find(s_templates, static path => BuiltIn.Load<SceneObject>(path) == null);
        Log.Written -= Hear;
        return firstError ?? missing;
    }
}
