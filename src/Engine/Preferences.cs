using System.Text.Json;
using Engine.Frames;

namespace Engine;

/// <summary>
/// A persistent key-value store for integers and strings. Main thread only. Changes are saved within a second, and when the program ends.
/// </summary>
public static class Preferences
{
    static readonly SortedDictionary<string, object> s_values = new(StringComparer.Ordinal);
    static double? s_saveAt;            // in real time; null if nothing changed

    static string File => Path.Combine(Folders.Data, "preferences.json");

    public static bool Has(string key) => s_values.ContainsKey(key);

    /// <summary>The integer stored under the key, or the given default.</summary>
    public static int GetInt(string key, int otherwise = 0) => s_values.GetValueOrDefault(key) is int value ? value : otherwise;

    /// <summary>The string stored under the key, or the given default.</summary>
    public static string GetText(string key, string otherwise = "") => s_values.GetValueOrDefault(key) as string ?? otherwise;

    public static void Set(string key, int value) => Change(key, value);

    public static void Set(string key, string value) => Change(key, value);

    public static void Remove(string key)
    {
        if (s_values.Remove(key)) s_saveAt ??= Clock.RealTime + 1;
    }

    static void Change(string key, object value)
    {
        if (value.Equals(s_values.GetValueOrDefault(key))) return;
        s_values[key] = value;
        s_saveAt ??= Clock.RealTime + 1;
    }

    internal static void Load()
    {
        s_values.Clear();
        s_saveAt = null;
        if (!System.IO.File.Exists(File)) return;
        try
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(System.IO.File.ReadAllBytes(File))!)
                s_values[key] = value.ValueKind == JsonValueKind.Number ? value.GetInt32() : value.GetString()!;
        }
        catch (Exception e)
        {
            Log.Error("preferences", $"'{File}' can't be read: all preferences start anew", e);
        }
    }

    internal static void SaveWhenDue()
    {
        if (s_saveAt <= Clock.RealTime) Save();
    }

    internal static void Save()
    {
        if (s_saveAt == null) return;
        s_saveAt = null;
        try
        {
            var neighbour = File + ".new";
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            // The device's id is among them, and other users must not read it.
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(neighbour, options))
            {
                JsonSerializer.Serialize(file, s_values);
                file.Flush(flushToDisk: true);          // or a power cut after the rename could leave an empty file
            }
            Protocol.Files.FileMove.Replace(neighbour, File);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("preferences", $"'{File}' can't be written: what was set lasts only until the program ends", e);
        }
    }
}
