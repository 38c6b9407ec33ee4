using System.Globalization;
using System.IO.Enumeration;

namespace DevServer.Game;

/// <summary>
/// An injected fault, written as "KIND COMMAND [COUNT]". KIND may be NAME=NUMBER, and the COMMAND * matches every command.
/// For assets, the COMMAND is a pattern such as "ui/*.png" or "backup:ui/*", which is matched against package and asset name.
/// </summary>
public sealed class Fault
{
    const int Longest = 200;

    public const string BackupPrefix = "backup:";

    static readonly string[] s_plain = ["drop", "refuse", "silent", "badsum", "badlen", "split", "stall", "cut", "flip", "nolength"];
    static readonly Dictionary<string, (int Least, int Greatest)> s_numbered = new()
    {
        ["late"] = (0, 86_400), ["code"] = (int.MinValue, int.MaxValue), ["status"] = (200, 599), ["slow"] = (1, int.MaxValue),
    };

    public required string Kind { get; init; }

    /// <summary>Seconds for "late", the error code for "code" and "status", bytes per second for "slow".</summary>
    public double Number { get; init; }

    public required string Command { get; init; }

    /// <summary>Whether the fault applies to the web server. Its command is then the first segment of the URL path.</summary>
    public bool IsForWeb => Kind is "stall" or "status";

    public bool IsForAssets => IsForWeb || Kind is "cut" or "flip" or "nolength" or "slow";

    /// <summary>How many more times the fault fires.</summary>
    public int Left { get; set; }

    public bool Names(string command) => Command == "*" || Command == command;

    /// <summary>
    /// Whether it applies to the request for an asset, "package/name". Only a pattern with the prefix
    /// matches a request to the backup address.
    /// </summary>
    public bool Spoils(string asset) => IsForAssets && IsBackup(Command) == IsBackup(asset)
        && FileSystemName.MatchesSimpleExpression(Command, asset);

    static bool IsBackup(string text) => text.StartsWith(BackupPrefix, StringComparison.Ordinal);

    public static Fault Parse(string line)
    {
        if (line.Length > Longest) throw new FormatException($"a fault of {line.Length} characters is too long: {Longest} are the most");
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is < 2 or > 3) throw NoFault(line);

        var kind = words[0].Split('=');
        var isNumbered = s_numbered.TryGetValue(kind[0], out var range);
        if (!isNumbered && !s_plain.Contains(kind[0])) throw NoFault(line);
        if (kind.Length != (isNumbered ? 2 : 1)) throw NoFault(line);
        var number = 0.0;
        if (isNumbered && !double.TryParse(kind[1], CultureInfo.InvariantCulture, out number)) throw NoFault(line);

        var count = int.MaxValue;
        if (words.Length == 3 && !int.TryParse(words[2], CultureInfo.InvariantCulture, out count)) throw NoFault(line);
        if (count < 1) throw new FormatException($"'{line}': the count must be at least 1");
        if (isNumbered && !(number >= range.Least && number <= range.Greatest))
            throw new FormatException($"'{line}': the number must lie between {range.Least} and {range.Greatest}");
        return new Fault { Kind = kind[0], Number = number, Command = words[1], Left = count };
    }

    static FormatException NoFault(string line) => new(
        $"'{line}' is no fault. One is KIND COMMAND [COUNT], with a kind of {string.Join(", ", s_plain)}, "
            + $"{string.Join("=N, ", s_numbered.Keys)}=N");
}
