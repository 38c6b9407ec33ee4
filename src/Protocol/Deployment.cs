using System.Text.Json;
using System.Text.Json.Serialization;

namespace Protocol;

/// <summary>
/// The keys and other values that client and server share. They are stored only in content/deployment.json, and must never be logged.
/// </summary>
public sealed class Deployment
{
    static readonly Lazy<Deployment> s_current = new(() => Load(Path.Combine(AppContext.BaseDirectory, "content", "deployment.json")));

    /// <summary>
    /// The file is read on first use. Programs access this before anything else, so that a missing entry fails at start-up.
    /// </summary>
    public static Deployment Current => s_current.Value;

    /// <summary>The cipher key of packets and static data files.</summary>
    public required string PacketKey { get; init; }

    /// <summary>The cipher key of short texts and of tables received over HTTP.</summary>
    public required string StringKey { get; init; }

    /// <summary>The DES key and IV of string files: 8 ASCII characters.</summary>
    public required string FileKey { get; init; }

    /// <summary>The salt of a signed query's check value. It is never sent. 20 ASCII characters, in the form "&amp;name=value".</summary>
    public required string UrlSalt { get; init; }

    /// <summary>The XOR key for the first bytes of an asset bundle.</summary>
    public required byte BundleScramble { get; init; }

    /// <summary>The initial value of a frame header's checksum.</summary>
    public required uint FrameCheckPreset { get; init; }

    /// <summary>The salt that is appended to a password before hashing: 6 ASCII characters.</summary>
    public required string PasswordSalt { get; init; }

    /// <summary>The product's number in the store: 10 digits.</summary>
    public required string StoreId { get; init; }

    /// <summary>The crash reporter's application ids, by kind of build: "release", "release pro", "debug" and "debug pro".</summary>
    public required Dictionary<string, string> CrashReportIds { get; init; }

    /// <summary>The crash reporter's key for development builds.</summary>
    public required string CrashReportKey { get; init; }

    public required ServiceSettings Services { get; init; }

    public required Addresses Addresses { get; init; }

    /// <summary>The keys and salts, which logs must hide.</summary>
    [JsonIgnore]
    public IEnumerable<string> Secrets =>
        ((string[])[PacketKey, StringKey, FileKey, UrlSalt[(UrlSalt.IndexOf('=') + 1)..], PasswordSalt, CrashReportKey,
            Services.AdsKey, Services.AttributionAppToken, Services.SocialClientToken, Services.SupportAppId, Services.LinkSalt]).Where(
                static secret => secret != "");

    public static Deployment Load(string path)
    {
        try
        {
            var read = JsonSerializer.Deserialize<Deployment>(File.ReadAllText(path), JsonSerializerOptions.Web)
                ?? throw new JsonException("the file holds no object");
            read.Check();
            return read;
        }
        catch (JsonException error)
        {
            var place = error.LineNumber is { } line ? $"line {line + 1}: " : "";            // the message counts lines from 0
            throw new InvalidDataException($"{path}: {place}{error.Message.Split(" Path: ")[0]}", error);
        }
    }

    void Check()
    {
        Check(PacketKey?.Length > 0, "packetKey is empty");
        Check(StringKey?.Length > 0, "stringKey is empty");
        Check(FileKey?.Length == 8, "fileKey has not 8 characters");
        Check(UrlSalt?.Length == 20, "urlSalt has not 20 characters");
        Check(PasswordSalt?.Length == 6, "passwordSalt has not 6 characters");
    }

    static void Check(bool good, string fault)
    {
        if (!good) throw new JsonException(fault);
    }
}
