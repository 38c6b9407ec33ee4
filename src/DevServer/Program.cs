using System.Globalization;
using System.Net.Sockets;
using DevServer.Game;
using DevServer.Web;
using Microsoft.Extensions.Configuration;
using Microsoft.Extensions.Hosting;
using Protocol;

// --game-port N, --asset-port N (0 takes a free one), --fault "KIND COMMAND [COUNT]"
var options = new ConfigurationBuilder().AddCommandLine(args).Build();
try
{
    _ = Deployment.Current;
    using var game = Start("game-port", 27500, port => GameServer.Start(port, FindContent()));
    if (options["fault"] is { } fault) game.AddFault(fault);
    await using var web = Start("asset-port", 18080, port => WebServer.Start(port, game));
    Console.WriteLine($"Web server: {web.Urls.First()}");
    Console.WriteLine($"Game server: 127.0.0.1:{game.Port}");      // run.sh waits for this line
    await web.WaitForShutdownAsync();
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException or SocketException or FormatException)
{
    Console.Error.WriteLine($"The server can't start: {error.Message}");
    return 1;
}

// Another client's server may hold the usual port: then any does. One that was asked for has to be free.
T Start<T>(string option, int usual, Func<int, T> start)
{
    string? asked = options[option];
    try
    {
        return start(asked == null ? usual : int.Parse(asked, CultureInfo.InvariantCulture));
    }
    catch (Exception error) when (error is IOException or SocketException or FormatException or OverflowException or ArgumentException)
    {
        return asked == null ? start(0) : throw new IOException($"--{option} {asked}: {error.Message}", error);
    }
}

static string FindContent()
{
    for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
    {
        string folder = Path.Combine(at.FullName, "content", "server");
        if (Directory.Exists(folder)) return folder;
    }
    throw new DirectoryNotFoundException($"There is no content/server above {AppContext.BaseDirectory}");
}
