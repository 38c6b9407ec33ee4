/*
 * Gathers what the command line sets for the client, the sample server and the tools. The
 * constructor gives the client's Options the names of scenes and samples, and further options with
 * their help texts, checks and actions. Those actions write to Server or to static settings
 * elsewhere, so Server holds its defaults until the options have been applied.
 */
using System.Globalization;
using Client.Desktop;
using Client.Tools;
using DevServer;
using Engine;
using Engine.Scenes;
using Launcher.Services;
using Samples;

namespace Launcher;

/// <summary>What the command line asks for: the client's own options, and more for the sample server and the demonstrations.</summary>
sealed class LaunchOptions
{
    /// <summary>
    /// StandIns.Set both checks and applies its value, so --service has one function where the
    /// others have two. Server is replaced by a changed copy, which keeps what earlier options set;
    /// --fault appends, so repeated faults add up in their order.
    /// </summary>
    public LaunchOptions() => Client = new Options([.. Scene.Names, .. Sample.Names],
    [
        new("--game-port", "N", "the sample server's socket port; 0 takes a free one",
            IsPort, v => Server = Server with { GamePort = PortOf(v) }),
        new("--asset-port", "N", "the sample server's HTTP port; 0 takes a free one",
            IsPort, v => Server = Server with { AssetPort = PortOf(v) }),
        new("--project", "FOLDER", "where a tool's scene reads and writes; content/tools if not said",
            v => v != "", v => ProjectFolder.Given = v),
        new("--file", "PATH", "the XML file that the scene xml shows", v => v != "", v => XmlShow.GivenFile = v),
        new("--collect", "FOLDER", "where the sample server writes what the client reports; \"collected\" in the data folder if not said",
            v => v != "", v => Server = Server with { Collect = v }),
        new("--service", "OUTCOME",
            "how a stand-in answers: \"ads succeed gdpr\", \"google fail 2\" (seconds), cancel, silent or ask. "
                + $"Stand-ins: {StandIns.Names}",
            StandIns.Set),
        new("--fault", "FAULT", "makes the sample server misbehave: \"drop player_info 1\"",
            _ => true, v => Server = Server with { Faults = [.. Server.Faults, v] }),
    ]);

    public Options Client { get; }
    public ServerOptions Server { get; private set; } = new() { Content = Folders.Content };

    static bool IsPort(string text) => Options.IsPort(text, out _);

    /// <summary>
    /// Throws if the text is no number, and so relies on IsPort having accepted it.
    /// </summary>
    static int PortOf(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
