/*
 * Merges the packages.json of several folders into one record and picks the rule for a file. Read
 * starts from default versions and lays each folder's values over those before, so the order of
 * the folders decides what wins. ReadFile refuses versions and features of the wrong form before
 * they are merged.
 */
using System.IO.Enumeration;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using Packer.Making;
using Protocol.Files;

namespace Packer.Publishing;

/// <summary>The content of packages.json.</summary>
sealed partial record PackageRules
{
    static readonly JsonSerializerOptions s_options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        RespectNullableAnnotations = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter<Shipping>(allowIntegerValues: false) },
    };

    public string? Version { get; init; }

    /// <summary>Part of every archive's name.</summary>
    public string? BaseVersion { get; init; }

    public Rule[] Rules { get; init; } = [];

    /// <summary>The rules of later folders come first, and their versions count. A folder needs no such file.</summary>
    public static PackageRules Read(string[] folders)
    {
        var all = new PackageRules { Version = "1.0.0", BaseVersion = "1.0.0" };
        foreach (var read in folders.Select(folder => Path.Combine(folder, "packages.json")).Where(File.Exists).Select(ReadFile))
        {
            // Rules [a] of the content and [b] of the overlay give [b, a]. A file that leaves out
            // a version keeps the earlier one in force.
            all = new()
            {
                Version = read.Version ?? all.Version,
                BaseVersion = read.BaseVersion ?? all.BaseVersion,
                Rules = [.. read.Rules, .. all.Rules],
            };
        }
        return all;
    }

    /// <summary>
    /// The first match wins, so a narrow rule must stand before a wide one such as "*".
    /// </summary>
    public Rule For(string package, string path) =>
        Array.Find(Rules, rule => FileSystemName.MatchesSimpleExpression(rule.Files, $"{package}/{path}")) ?? Rule.Default;

    static PackageRules ReadFile(string file) => SourceErrors.Naming(file, () =>
    {
        var read = JsonSerializer.Deserialize<PackageRules>(File.ReadAllText(file), s_options)
            ?? throw new FormatException("the file holds no object");
        if (read.BaseVersion != null && !FileNames.IsPlain(read.BaseVersion))
            throw new FormatException($"base_version '{read.BaseVersion}' can't be part of a file's name");
        // The serializer's null checks don't reach the elements of an array, so a null rule is
        // caught here.
        foreach (var rule in read.Rules)
            if (rule == null || !Features().IsMatch(rule.Features))
                throw new FormatException($"the rule for '{rule?.Files}' needs features such as \".force.zip\", or none");
        return read;
    });

    /// <summary>
    /// Matches "" and ".force.zip", but not "zip" or ".Zip". With \z, unlike $, a line break at the
    /// end is refused too.
    /// </summary>
    [GeneratedRegex(@"^(\.[a-z0-9_]+)*\z")]
    private static partial Regex Features();
}
