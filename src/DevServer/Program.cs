// Runs the sample server by itself, until the process is ended.
using DevServer;
using Microsoft.Extensions.Configuration;

var given = new ConfigurationBuilder().AddCommandLine(args).Build();
ServerOptions options;
try
{
    options = new ServerOptions
    {
        Content = given["content"] ?? FindContent(),
        Overlay = given["overlay"],
        GamePort = given.GetValue<ushort?>("game-port"),
        AssetPort = given.GetValue<ushort?>("asset-port"),
        Players = given["players"],
        Collect = given["collect"],
        EventPort = given.GetValue<ushort?>("event-port"),
        Faults = given["fault"] is { } fault ? [fault] : [],
    };
}
catch (Exception error) when (error is InvalidOperationException or DirectoryNotFoundException)
{
    Console.Error.WriteLine($"Options: --content FOLDER, --overlay FOLDER, --game-port N, --asset-port N, --event-port N (0 takes a free one), --players FOLDER, --collect FOLDER, --fault FAULT\n{error.Message}");
    return 2;
}
using var server = SampleServer.TryStart(options);
if (server == null) return 1;
await Task.Delay(Timeout.Infinite);
return 0;

static string FindContent()
{
    for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
    {
        string folder = Path.Combine(at.FullName, "content");
        if (Directory.Exists(Path.Combine(folder, "server"))) return folder;
    }
    throw new DirectoryNotFoundException($"There is no content/server above {AppContext.BaseDirectory}: name the folder with --content");
}
