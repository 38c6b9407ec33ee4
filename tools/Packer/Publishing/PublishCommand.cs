/*
 * Turns the words of the command line into PublishOptions, publishes with them and prints the
 * counts. Parse only judges the words; whether the content folder exists is found out by the
 * publisher.
 */
using System.Globalization;

namespace Packer.Publishing;

/// <summary>The command line of "Packer publish".</summary>
static class PublishCommand
{
    static readonly string[] s_names = ["--content", "--out", "--url", "--overlay", "--env", "--reload-flag", "--ship-all"];

    /// <summary>Null when an option is unknown, missing or without a fitting value.</summary>
    public static PublishOptions? Parse(string[] words)
    {
        var given = new Dictionary<string, string>();
        // Every option takes a value, even "--ship-all 1". An odd number of words leaves a last
        // chunk of one, which fails the pattern, and TryAdd refuses an option that is given twice.
        foreach (var pair in words.Chunk(2))
            if (pair is not [var name, var value] || !s_names.Contains(name) || !given.TryAdd(name, value)) return null;
        if (!given.TryGetValue("--content", out var content) || !given.TryGetValue("--out", out var target)
            || !given.TryGetValue("--url", out var url)) return null;
        // A relative address has no scheme or host, and PublishOptions later needs an absolute one
        // to take the path from.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https")) return null;
        if (!int.TryParse(given.GetValueOrDefault("--reload-flag", "0"), CultureInfo.InvariantCulture, out var reload)) return null;
        return new(content, target, url)
        {
            Overlay = given.GetValueOrDefault("--overlay"),
            Environment = given.GetValueOrDefault("--env", "dev"),
            ReloadFlag = reload,
            ShipsAll = given.GetValueOrDefault("--ship-all") == "1",
        };
    }

    public static void Run(PublishOptions options)
    {
        var result = Publisher.Publish(options);
        Console.WriteLine($"{result.Files} assets; {result.Made} made anew; {result.Changes} files changed in {options.Out}");
    }
}
