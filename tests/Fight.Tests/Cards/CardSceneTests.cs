using DevServer.Game;
using Engine;
using Testing;
using TinyJSON;
using Xunit;

namespace Fight.Tests.Cards;

public sealed class CardSceneTests : Headless
{
    [Theory]
    [InlineData("heroes")]
    [InlineData("cards")]
    [InlineData("expedition")]
    public void The_scene_plays_itself(string scene) => PlaySample(scene);

    [Theory]
    [InlineData("[5, 3]", 0)]
    [InlineData("[]", 121)]
    [InlineData("7", 121)]
    [InlineData("[1, 99]", 122)]
    [InlineData("[1, \"2\"]", 122)]
    [InlineData("[1, 2, 2]", 123)]
    [InlineData("[2, 1]", 124)]
    [InlineData("[1, 2, 3, 4, 5, 99]", 125)]
    public void The_server_keeps_only_a_sound_team(string members, int code)
    {
        var player = new Player(1, new TableFiles([Path.Combine(Folders.Content, "server", "tables")]));
        var answer = new Commands([], _ => { }).Run("set_team", player, new Parser().Load($$"""{"members": {{members}}}""")!);
        Assert.Equal((code, code == 0 ? 2 : 5), (answer.Code, player["team"]["members"].Count));
    }
}
