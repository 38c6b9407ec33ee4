using System.Text.Json;

namespace Protocol;

/// Keys and other facts that client and server share. They stand in content/deployment.json and nowhere else;
/// none of them may reach a log.
public sealed class Deployment
{
    static readonly Lazy<Deployment> s_current = new(() => Load(Path.Combine(AppContext.BaseDirectory, "content", "deployment.json")));

    /// The first use reads the file, so programs touch this before anything else: what is missing then ends the start.
    public static Deployment Current => s_current.Value;

    /// Packets and static data files.
    public required string PacketKey { get; init; }

    /// Short texts, and the tables that come over HTTP.
    public required string StringKey { get; init; }

    /// Key and start vector of string files: 8 ASCII characters.
    public required string FileKey { get; init; }

    /// Goes into the check value of a signed query, but is never sent: 20 ASCII characters, "&name=value".
    public required string UrlSalt { get; init; }

    /// Toggles the first bytes of an asset bundle.
    public required byte BundleScramble { get; init; }

    /// What the check sum of a frame's header starts from.
    public required uint FrameCheckPreset { get; init; }

    /// Goes behind the password before its digest is saved: 6 ASCII characters.
    public required string PasswordSalt { get; init; }

    /// The product's number in the store: 10 digits.
    public required string StoreId { get; init; }

    /// What the crash reporter calls this client, by kind of build: "release", "release pro", "debug", "debug pro".
    public required Dictionary<string, string> CrashReportIds { get; init; }

    /// For builds that aren't released.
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
