using System.Text.Json;

namespace Protocol;

/// <summary>
/// Keys and other facts that client and server share. They stand in content/deployment.json and nowhere else;
/// none of them may reach a log.
/// </summary>
public sealed class Deployment
{
    static readonly Lazy<Deployment> s_current = new(() => Load(Path.Combine(AppContext.BaseDirectory, "content", "deployment.json")));

    /// <summary>The first use reads the file, so programs touch this before anything else: what is missing then ends the start.</summary>
    public static Deployment Current => s_current.Value;

    /// <summary>Packets and static data files.</summary>
    public required string PacketKey { get; init; }

    /// <summary>Short texts, and the tables that come over HTTP.</summary>
    public required string StringKey { get; init; }

    /// <summary>Key and start vector of string files: 8 ASCII characters.</summary>
    public required string FileKey { get; init; }

    /// <summary>Goes into the check value of a signed query, but is never sent: 20 ASCII characters, "&amp;name=value".</summary>
    public required string UrlSalt { get; init; }

    /// <summary>Toggles the first bytes of an asset bundle.</summary>
    public required byte BundleScramble { get; init; }

    /// <summary>What the check sum of a frame's header starts from.</summary>
    public required uint FrameCheckPreset { get; init; }

    /// <summary>Goes behind the password before its digest is saved: 6 ASCII characters.</summary>
    public required string PasswordSalt { get; init; }

    /// <summary>The product's number in the store: 10 digits.</summary>
    public required string StoreId { get; init; }

    /// <summary>What the crash reporter calls this client, by kind of build: "release", "release pro", "debug", "debug pro".</summary>
    public required Dictionary<string, string> CrashReportIds { get; init; }

    /// <summary>For builds that aren't released.</summary>
    public required string CrashReportKey { get; init; }

    public required Addresses Addresses { get; init; }

    public static Deployment Load(string path)
    {
        try
        {
            var read = JsonSerializer.Deserialize<Deployment>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
                ?? throw new JsonException("the file holds no object");
            read.Check();
            return read;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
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
