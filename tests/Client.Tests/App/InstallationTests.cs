using System.Security.Cryptography;
using Client.App;
using Engine;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class InstallationTests : Headless
{
    [Theory]
    [InlineData("Loading", "{ \"name\": ")]
    [InlineData("Error", "{ \"name\": \"Error\", \"NoSuchComponent\": {} }")]
    public void A_broken_window_of_the_start_ends_it_with_advice(string window, string text)
    {
        Installation.Check();
        Restart();
        var folder = Path.Combine(Folders.Data, "resources");
        var path = Path.Combine(Directory.CreateDirectory(folder + "/prefab/ui/ui_window").FullName, window + "_uiwindow.template.json");
        File.WriteAllText(path, text);
        Engine.Content.Resources.AddFolder(folder);
        Allow(window + "_uiwindow");
        var message = Assert.Throws<InvalidDataException>(Installation.Check).Message;
        Assert.Contains("install the game again", message);
        Assert.Contains(window + "_uiwindow", message);
    }

    [Fact]
    public void A_published_client_notices_a_changed_file()
    {
        var content = Directory.CreateDirectory(Path.Combine(Folders.Data, "content")).FullName;
        File.WriteAllText(content + "/a b.shader", "one");
        File.WriteAllText(content + "/sums.txt", $"{Convert.ToHexString(SHA256.HashData("one"u8))} a b.shader\n");
        Assert.Null(Installation.FindChangedFile(content));
        File.WriteAllText(content + "/a b.shader", "ond");
        Assert.Contains("a b.shader", Installation.FindChangedFile(content));
    }
}
