using System.IO.Hashing;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Client.Common.Files;
using Client.Common.Json;
using Client.Diagnostics.Crashes;
using Engine;
using Protocol.Files;

namespace Client.Resources.Update;

/// <summary>
/// Reads and writes the manifests. One that can't be read, or whose JSON is broken, counts as missing. Damage often leaves valid JSON with
/// a wrong name or address, so a file beside each list of files holds its CRC.
/// </summary>
static class ManifestFile
{
    internal const string SumEnding = ".crc";

    static readonly JsonSerializerOptions s_options = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The package manifest of the save folder; a JSON null when it is missing.</summary>
    public static JSONObject ReadLocalAssetsInfo(string path) => new(Read(path), is_bin: false);

    /// <summary>A manifest of the save folder.</summary>
    public static T? ReadLocalSerializeJson<T>(string path) where T : class =>
        Read(path) is { Length: > 0 } bytes ? Parse(path, () => JsonSerializer.Deserialize<T>(Checked(path, bytes), s_options)) : null;

    /// <summary>A manifest that came with the client; it may lie inside the application's package.</summary>
    public static T? ReadRawSerializeJson<T>(string path) where T : class =>
        CFileUtil.LoadDecryptString(path) is { Length: > 0 } text
            ? Parse(path, () => JsonSerializer.Deserialize<T>(Checked(path, Encoding.UTF8.GetBytes(text)), s_options))
            : null;

    /// <summary>
    /// The old CRC is deleted first and the new one is written last, so a process that is killed in between leaves a valid manifest.
    /// </summary>
    public static bool Write<T>(string path, T manifest)
    {
        var text = JsonSerializer.Serialize(manifest, s_options);
        CFileUtil.DeleteFile(path + SumEnding);
        if (!CFileUtil.SaveDecryptString(text, path)) return false;
        FileGuard.Run(() => WholeFile.Write(path + SumEnding, Crc32.Hash(Encoding.UTF8.GetBytes(text + "\n")), flush: false));
        return true;
    }

    /// <summary>Writes a list that people will edit, and so gets no CRC.</summary>
    public static void Export<T>(string path, T list) => CFileUtil.SaveDecryptString(JsonSerializer.Serialize(list, s_options), path);

    public static bool Write(string path, JSONObject manifest) => CFileUtil.SaveDecryptString(manifest.print(), path);

    static byte[]? Read(string path)
    {
        try
        {
            return Fence.HasFile(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(AssetUpdateManager.Channel, error.ToString());
            CrashReportManager.AddException(error);
            return null;
        }
    }

    static byte[] Checked(string path, byte[] bytes) =>
        Read(path + SumEnding) is { Length: > 0 } sum && !sum.SequenceEqual(Crc32.Hash(bytes))
            ? throw new JsonException("its check sum is wrong")
            : bytes;

    /// <summary>Besides broken JSON, a keyed list fails for a repeated key and for null in place of its arrays.</summary>
    static T? Parse<T>(string path, Func<T?> parse) where T : class
    {
        try
        {
            return parse();
        }
        catch (Exception error) when (error is JsonException or ArgumentException or NullReferenceException)
        {
            Log.Warning(AssetUpdateManager.Channel, $"{path} is damaged and counts as missing: {error.Message}");
            return null;
        }
    }
}
