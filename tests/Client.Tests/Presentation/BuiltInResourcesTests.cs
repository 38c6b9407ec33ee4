using Packer.Making;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class BuiltInResourcesTests : Headless
{
    const string Drawing = """<svg xmlns="http://www.w3.org/2000/svg" width="WIDTH" height="8"><rect width="4" height="4"/></svg>""";

    [Fact]
    public void Only_what_is_missing_or_has_another_source_is_made()
    {
        string[] drawings = ["resources/texture/icon", "emoji/1f600", "emoji/2764-fe0f", "../samples/one/resources/a", "../samples/one/b"];
        foreach (var name in drawings) WriteContent(name + ".svg", Drawing.Replace("WIDTH", "8"));
        Assert.Equal(
            ["content/resources/Atlas/EmojiAtlas.atlas.json", "content/resources/Atlas/EmojiAtlas.atlas.png",
             "content/resources/texture/icon.ico", "content/resources/texture/icon.png", "samples/one/resources/a.png"], Made());
        Assert.Empty(Made());

        File.Delete(OwnContent + "/resources/texture/icon.ico");
        WriteContent("../samples/one/resources/a.svg", Drawing.Replace("WIDTH", "9"));
        File.SetLastWriteTimeUtc(OwnContent + "/../samples/one/resources/a.svg", DateTime.UnixEpoch);         // a backup, for instance
        Assert.Equal(["content/resources/texture/icon.ico", "samples/one/resources/a.png"], Made());
    }

    /// <summary>The files that this call has written.</summary>
    List<string> Made()
    {
        var root = Path.GetFullPath("..", OwnContent);
        var files = FolderWalk.Files(root).Where(static file => file.Extension != ".svg");
        foreach (var file in files) file.LastWriteTimeUtc = DateTime.UnixEpoch;
        BuiltInResources.Make(OwnContent);
        return [.. files.Where(static file => file.LastWriteTimeUtc != DateTime.UnixEpoch)
            .Select(file => Path.GetRelativePath(root, file.FullName).Replace('\\', '/'))
            .Where(static name => !name.StartsWith("artifacts/", StringComparison.Ordinal))];
    }
}
