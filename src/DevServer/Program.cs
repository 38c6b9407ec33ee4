// Runs the sample server by itself, until the process is ended.
using System.Globalization;
using DevServer;
using Engine;
using Microsoft.Extensions.Configuration;

// Reads the arguments as pairs of option and value, builds the server's options from them and
// starts the server. Bad arguments, or a content folder that can't be found, print the usage and
// end with 2, and a failed start prints its reason and ends with 1. Otherwise the program waits
// for an end signal, and leaving disposes the server before 0 is returned.
string[] known = ["--content", "--overlay", "--game-port", "--asset-port", "--event-port", "--players", "--collect", "--fault"];
ServerOptions options;
try
{
    var pairs = args.Chunk(2).ToList();
    // An odd count leaves a last chunk of one, so a final "--players" without its value is caught
    // here.
    if (pairs.Find(pair => pair.Length < 2 || !known.Contains(pair[0])) is [var wrong, ..])
        throw new InvalidOperationException(known.Contains(wrong) ? $"{wrong} needs a value." : $"There is no option '{wrong}'.");
    // A repeated key keeps only its last value here, so the faults are gathered from the pairs
    // instead.
    var given = new ConfigurationBuilder().AddCommandLine(args).Build();
    // A port such as 70000 doesn't fit ushort, and GetValue's InvalidOperationException then leads
    // to the usage.
    options = new ServerOptions
    {
        Content = given["content"] ?? FindContent(),
        Overlay = given["overlay"],
        GamePort = given.GetValue<ushort?>("game-port"),
        AssetPort = given.GetValue<ushort?>("asset-port"),
        Players = given["players"],
        Collect = given["collect"],
        EventPort = given.GetValue<ushort?>("event-port"),
        TellsEdits = true,
        TellsMistakes = false,
        Log = static line => Console.WriteLine(Stamped(line)),
        Warn = static line => Console.Error.WriteLine(Stamped(line)),
        Faults = [.. pairs.Where(pair => pair[0] == "--fault").Select(pair => pair[1])],
    };
}
catch (Exception error) when (error is InvalidOperationException or DirectoryNotFoundException)
{
    Console.Error.WriteLine(
        "Options: --content FOLDER, --overlay FOLDER, --game-port N, --asset-port N, --event-port N (0 takes a free one), --players "
            + $"FOLDER, --collect FOLDER, --fault FAULT\n{error.Message}");
    return 2;
}

EndSignals.Listen();
using var server = SampleServer.TryStart(options, out var failure);
if (server == null)
{
    Console.Error.WriteLine(failure);
    return 1;
}
await EndSignals.Heard;
return 0;

// The invariant culture keeps the user's calendar and separators out of the stamp.
static string Stamped(string line) => string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {line}");

static string FindContent()
{
    // Climbs from the program's own folder, not the working directory, and the nearest match wins.
    for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
    {
        var folder = Path.Combine(at.FullName, "content");
        if (Directory.Exists(Path.Combine(folder, "server"))) return folder;
    }
    throw new DirectoryNotFoundException($"There is no content/server above {AppContext.BaseDirectory}: name the folder with --content");
}
