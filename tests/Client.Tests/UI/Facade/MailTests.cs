using System.Text.Json;
using DevServer.Game;
using Engine;
using Testing;
using TinyJSON;
using Xunit;

namespace Client.Tests.UI.Facade;

public sealed class MailTests : Headless
{
    [Fact]
    public void The_scene_plays_and_the_server_hears_each_request_once_and_no_password()
    {
        var server = StartSampleServer("mail");
        Allow("mail_take request timeout");
        PlaySample("mail");

        var requests = server.Game.Received.SelectMany(request => request.request_list).ToList();
        // Its answer was lost, but the tables that were asked for anew had the gift.
        Assert.Single(requests, request => request.cmd == "mail_take");
        Assert.Single(requests, request => request.cmd == "mail_delete");
        Assert.DoesNotContain("river-secret", requests.Single(request => request.cmd == "login").request);
    }

    /// <summary>The mailbox was filled by a version whose letters came again and again.</summary>
    [Fact]
    public void An_older_mailbox_is_filled_anew_and_each_deed_is_answered_once()
    {
        string[] folders = [Path.Combine(Folders.Content, "server", "tables")];
        var commands = new Commands(folders, static _ => { });
        var player = new Player(1, new TableFiles(folders)) { Now = 60_000 };
        player["mail"] = new Parser().Load("""{"is_filled":true,"letters":[{"id":1,"text":12},{"id":13,"text":12}]}"""u8.ToArray())!;
        Answer Run(string command, string name, int value) =>
            commands.Run(command, player, new Dictionary<string, Node> { [name] = value });
        List<Node> Letters() => player["mail"]["letters"].AsArray();

        player["mail_sources"]["letters"].AsArray().Reverse();          // the order in the file says nothing
        Run("mail_list", "", 0);
        Assert.Equal((1, false), (Letters()[0].Int("text"), Letters()[0]["read"].AsBool()));
        var first = Letters().Count;
        Assert.Equal((first, 6),
            (Letters().DistinctBy(letter => letter.Int("text")).Count(), Letters().Count(letter => !letter["read"].AsBool())));

        Assert.Equal(["mail"], Run("story_finish", "node", 2).Pushed);
        Assert.Equal((first + 1, "helmsman", 60L), (Letters().Count, Letters()[0].Text("from"), Letters()[0]["time"].AsLong()));
        Run("mail_delete", "id", Letters()[0].Int("id"));
        Assert.Empty(Run("story_finish", "node", 2).Pushed);
        Assert.NotEqual(0, Run("story_finish", "node", 5).Code);
        Assert.Equal(first, Letters().Count);

        // Wren praises the ambush only once it has been fought.
        var answer = new Dictionary<string, Node> { ["node"] = 2, ["answer"] = 2 };
        Assert.Empty(commands.Run("story_answer", player, answer).Pushed);
        Assert.Equal(["mail"], Run("story_finish", "node", 2).Pushed);
        Assert.Equal((first + 1, "archer"), (Letters().Count, Letters()[0].Text("from")));
    }

    [Fact]
    public void Every_letter_has_its_own_words_and_a_picture_of_its_sender()
    {
        var sources = Parse(Path.Combine(Folders.Content, "server", "tables", "mail_sources.json")).GetProperty("letters");
        var pictures = Path.Combine(Folders.Content, "packages/spriteatlas/spriteatlas/atlas_ugui/game_ref.bundle/game_ref.atlas");
        foreach (var language in (string[])["english", "german"])
        {
            var words = Parse(Path.Combine(Folders.Content, $"packages/static_files/texts_{language}.static.json"))
                .GetProperty("documents").GetProperty("doc_mail");
            var contents = sources.EnumerateArray()
                .Select(source => words.GetProperty(source.GetProperty("text").ToString()).GetProperty("content").ToString());
            Assert.Equal(sources.GetArrayLength(), contents.Distinct().Count());
        }
        Assert.All(sources.EnumerateArray(),
            source => Assert.True(File.Exists(Path.Combine(pictures, $"speaker_{source.GetProperty("from")}.portrait.json"))));
    }

    static JsonElement Parse(string file) =>
        JsonDocument.Parse(File.ReadAllBytes(file), new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip }).RootElement;
}
