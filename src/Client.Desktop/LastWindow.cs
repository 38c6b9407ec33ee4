using System.Text.Json;
using Engine;
using Engine.Desktop;
using Protocol.Files;

namespace Client.Desktop;

/// <summary>Keeps the size of the player's window for the next start, in the data folder.</summary>
static class LastWindow
{
    /// <summary>Null if there is none, or if its file can't be read.</summary>
    public static WindowSize? Read(string? data)
    {
        var file = FileIn(data);
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<WindowSize>(File.ReadAllBytes(file)) : null;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning("start", $"'{file}' can't be read, so the window opens in its first size: {e.Message}");
            return null;
        }
    }

    public static void Keep(string? data, WindowSize size)
    {
        var file = FileIn(data);
        try
        {
            WholeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(size));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("start", $"'{file}' can't be written, so the next window has another size: {e.Message}");
        }
    }

    static string FileIn(string? data) => Path.Combine(Folders.DataPath(data), "window.json");
}
