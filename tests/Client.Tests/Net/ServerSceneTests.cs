using Testing;
using Xunit;

namespace Client.Tests.Net;

/// <summary>The scenes that talk to the sample server, with the files that it comes with.</summary>
public sealed class ServerSceneTests : Headless
{
    [Theory]
    [InlineData("frames", """
        Three requests have gone out, each in a frame of its own. The terminal tells how the server understood their headers.
        The answers brought a table: t_demo.a = 1
        """)]
    [InlineData("net", """
        status 2
        player_info = {"name":"Ada","level":3,"wood":1200,"stone":640,"gold":250}
        the server is there
        status 3
        player_info fails with code 10000
        status 2
        player_info works again
        0 quick
        1 slow
        2 closed, can't be reached
        """)]
    [InlineData("tables", """
        maintenance: status 0
        service max on
        service adjust on
        service firebase on
        service apple_sign_in off
        service facebook on
        card 101: Orla the Ferrywoman. Carries whoever pays, and sinks whoever doesn't.
        skill 1001: a is 1 and 0, combo 2, its main effect has t 1 and d.a1 1/35
        in battle: Skills 20% faster for 3 s
        the public address is 127.0.0.1
        posted, and back comes 200 {"text":"hello"}
        """)]
    public void A_scene_prints(string scene, string expected)
    {
        var heard = new List<string>();
        StartSampleServer(scene, heard.Add);
        if (scene == "net") Allow("player_info request timeout");
        Assert.Equal(expected.Split('\n'), PlaySample(scene));
        if (scene != "frames") return;
        Assert.Equal(
        [
            "player 1001: init         common header whole  v1   extra info whole  v2",
            "player 1001: player_info  common header whole  v2   extra info whole  v3",
            "player 1001: player_info  common header same   v2   extra info same   v3",
        ], heard);
    }
}
