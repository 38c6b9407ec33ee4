using Client.App;
using DevServer.Game;
using Engine;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Net;

/// The scenes that talk to the sample server, with the files that it comes with.
public sealed class ServerSceneTests : NetTest
{
    /// They lose connections on purpose. What counts is printed.
    protected override bool IsFailure(LogLine line) => base.IsFailure(line) && line.Text.Contains("isn't done", StringComparison.Ordinal);

    [Theory]
    [InlineData("frames", "t_demo.a = 1")]
    [InlineData("net", """
        status 2
        player_info = {"name":"Ada","level":3,"gold":250}
        the server is there
        status 3
        player_info fails with code 10000
        status 2
        player_info works again
        0 quick
        1 slow
        2 closed, can't be reached
        """)]
    public void A_scene_prints(string scene, string expected)
    {
        var heard = new List<string>();
        using var server = GameServer.Start(0, Folders.Content + "/server", log: heard.Add);
        using var told = new StringWriter { NewLine = "\n" };
        var output = Console.Out;
        Const.GAME_INIT_FINISH = false;
        Const.UseServer($"127.0.0.1:{server.Port}");
        Console.SetOut(told);
        try
        {
            Scene.Open(scene);
            while (!Host.QuitRequested)
            {
                if (Engine.Frames.Clock.IsManual) Frame();
                else Host.RunFrame();
            }
        }
        finally
        {
            Console.SetOut(output);
            Const.IsLocalHostDebugModel = false;
            Const.IS_RELEASE = true;
        }
        Assert.Equal(expected, told.ToString().TrimEnd());
        if (scene != "frames") return;
        Assert.Equal(
        [
            "init         common header whole  v1   extra info whole  v2",
            "player_info  common header whole  v2   extra info whole  v3",
            "player_info  common header same   v2   extra info same   v3",
        ], heard);
    }
}
