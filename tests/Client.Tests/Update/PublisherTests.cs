using System.Net;
using System.Text;
using Engine.Web;
using Packer.Films;
using Packer.Making;
using Packer.Publishing;
using Xunit;

namespace Client.Tests.Update;

public sealed class PublisherTests : UpdateTest
{
    readonly List<string> _warnings = [];

    PublishOptions To(string folder) => new(OwnContent, Path.Combine(OwnContent, "..", folder), "http://host")
    {
        Warn = _warnings.Add,
        LongestGame = TimeSpan.Zero,
    };

    /// <summary>Each file's path and digest, sorted.</summary>
    static string[] List(PublishOptions options) => [.. Directory.GetFiles(options.Out, "*", SearchOption.AllDirectories)
        .Select(file => $"{Path.GetRelativePath(options.Out, file)} {MadeFile.Md5Of(File.ReadAllBytes(file))}")
        .Order(StringComparer.Ordinal)];

    [Fact]
    public void Only_what_has_changed_is_made_and_written_and_the_bytes_depend_on_the_content_alone()
    {
        Write("lua/a.lua", "return 1");
        Write("lua/b.lua", "return 2");
        Write("old/copy.txt", "soon gone");
        WriteContent("static/game/game_max_hero.json", """{"list":[]}""");
        Assert.True(Publisher.Publish(To("out")) is { Files: 4, Made: 3 });
        Assert.True(Publisher.Publish(To("out")) is { Made: 0, Changes: 0 });

        Write("lua/b.lua", "return 3");
        Directory.Delete(OwnContent + "/packages/old", recursive: true);
        Assert.Equal(1, Publisher.Publish(To("out")).Made);

        // Several publishers at once, with one cache that is empty at first.
        PublishOptions[] others = [.. Enumerable.Range(0, 4).Select(n => To($"other{n}") with { Cache = OwnContent + "/../cache" })];
        Parallel.ForEach(others, options => Publisher.Publish(options));
        Assert.All(others, options => Assert.Equal(List(To("out")), List(options)));
    }

    [Fact]
    public void A_made_file_follows_the_other_files_that_its_maker_used()
    {
        WriteContent("source/a.txt", "a");
        WriteContent("common.txt", "1");
        var workshop = new Workshop(To("out").Cache, _warnings.Add);
        var maker = new Maker("source",
            job => job.Write("made", [.. job.Files().SelectMany(file => file.Read()), .. File.ReadAllBytes(job.Uses("common.txt"))]));
        string Make() => Encoding.UTF8.GetString(workshop.Make(maker, OwnContent + "/source", "")[0].Read());
        Assert.Equal(["a1", "a1"], [Make(), Make()]);
        WriteContent("common.txt", "2");
        Assert.Equal("a2", Make());
        WriteContent("source/deep/b.txt", "b");
        Assert.Equal(("ab2", 3), (Make(), workshop.Runs));
    }

    [Fact]
    public void A_source_that_is_made_of_itself_is_refused()
    {
        Assert.SkipWhen(FilmMaker.Encoder == "", "ffmpeg is missing");
        Write("p/a.film.json", """{ "width": 16, "height": 16, "shots": [{ "seconds": 1, "layers": [{ "picture": "b.link", "from": { "x": 0, "y": 0 } }] }] }""");
        Write("p/b.link", "a.film.json");
        Assert.Contains("a.film.json would be made of itself", Assert.Throws<FormatException>(() => Publisher.Publish(To("out"))).Message);
    }

    [Theory]
    [InlineData("echo Unknown encoder >&2; exit 1", "ffmpeg has failed: Unknown encoder")]
    [InlineData("exit 0", "ffmpeg has written nothing")]
    [InlineData(null, "Permission denied")]
    public void A_film_that_ffmpeg_fails_to_make_is_left_out_with_a_warning(string? script, string told)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "needs a shell script as program");
        if (OperatingSystem.IsWindows()) return;            // tells the compiler the same
        Write("p/a.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>""");
        Write("p/a.film.json",
            """{ "width": 256, "height": 256, "shots": [{ "seconds": 1, "layers": [{ "picture": "a.svg", "from": { "x": 0, "y": 0 } }] }] }""");
        WriteContent("programs/ffmpeg", $"#!/bin/sh\n{script}\n");
        if (script != null) File.SetUnixFileMode(OwnContent + "/programs/ffmpeg", UnixFileMode.UserRead | UnixFileMode.UserExecute);
        var programs = Environment.GetEnvironmentVariable("PATH");
        try
        {
            Environment.SetEnvironmentVariable("PATH", OwnContent + "/programs");
            Assert.Equal(1, Publisher.Publish(To("out")).Files);
        }
        finally
        {
            Environment.SetEnvironmentVariable("PATH", programs);
        }
        Assert.Contains(told, _warnings.Single());
    }

    [Fact]
    public void A_bundle_follows_the_versions_of_the_makers_of_its_files_and_the_source_that_a_link_finds()
    {
        WriteContent("a.txt", "far");
        Write("p/a.bundle/b.link", "a.txt");
        Write("p/a.bundle/c.static.json", "1");
        var workshop = new Workshop(To("out").Cache, _warnings.Add);
        var first = workshop.Make(OwnContent + "/packages/p/a.bundle")[0];
        Assert.Equal(Makers.For(StaticFileMaker.Ending)!.Version, first.Inputs[StaticFileMaker.Ending]);
        Assert.Equal((first.Md5, 3), (workshop.Make(first.Source)[0].Md5, workshop.Runs));
        Write("p/a.txt", "near");
        Assert.NotEqual(first.Md5, workshop.Make(first.Source)[0].Md5);
        first.Read();           // another publisher may still need what it found before
    }

    [Fact]
    public void Whoever_may_not_write_to_the_cache_keeps_made_files_elsewhere()
    {
        const string locked = "/sys";           // also for the system's administrator
        Assert.SkipUnless(Directory.Exists(locked), "Only Linux has such a folder");
        Write("p/a.static.json", "1");
        var options = To("out") with { Cache = locked + "/made", SpareCache = OwnContent + "/../made" };
        Assert.Equal([1, 0], [Publisher.Publish(options).Made, Publisher.Publish(options).Made]);
    }

    [Fact]
    public void A_damaged_cache_mends_itself()
    {
        Write("p/a.static.json", "[1, 2, 3]");
        var workshop = new Workshop(To("out").Cache, _warnings.Add);
        var made = workshop.Make(OwnContent + "/packages/p/a.static.json")[0];
        var sound = made.Read();

        var record = Path.ChangeExtension(made.Path, null);
        File.WriteAllBytes(record, Encoding.Latin1.GetBytes(File.ReadAllText(record, Encoding.Latin1).Replace("a.bytes", "b.bytes")));
        Assert.Equal("a.bytes", workshop.Make(made.Source)[0].Name);

        File.WriteAllBytes(made.Path, new byte[made.Size]);
        Assert.Throws<OutdatedFileException>(made.Read);
        Assert.Equal(sound, workshop.Make(made.Source)[0].Read());
    }

    [Fact]
    public void A_script_that_is_edited_while_the_content_is_packed_is_published_as_it_is_then()
    {
        Write("p/a.b.lua", "return 1");
        // The warning comes after the file has been found, and before it is read.
        Publisher.Publish(To("out") with { Warn = _ => Write("p/a.b.lua", "return 2") });
        Publisher.Publish(To("fresh"));
        Assert.Equal(List(To("fresh")), List(To("out")));
    }

    [Fact]
    public void A_second_publisher_keeps_out_of_a_folder_that_is_being_written()
    {
        Write("p/a.txt", "one");
        using (new OutFolder(To("out").Out))
            Assert.Contains("Another packer", Assert.Throws<IOException>(() => Publisher.Publish(To("out"))).Message);
        Assert.Equal(1, Publisher.Publish(To("out")).Files);
    }

    [Theory]
    [InlineData("packages/p/A.txt", "x", "p/a.txt: it would be \"a.txt\" of the package \"p\", as")]
    [InlineData("packages/p/empty.lua", "", "empty.lua: the file is empty")]
    [InlineData("packages/p/a.lua", "return {}\nlocal = 1", "a.lua: line 2: ")]
    [InlineData("packages/p/a---b.txt", "x", "a---b.txt: a path can't hold \"---\"")]
    [InlineData("packages/p/50%/a.txt", "x", "a.txt: a path can't hold \"%\"")]
    [InlineData("packages/p@2/a.txt", "x", "a.txt: a path can't hold \"@\"")]
    [InlineData("packages/p/a.recipe.json", "{", "a.recipe.json: ")]
    [InlineData("packages/p/a.sound.json", "{\n\"lines\": [null] }", "a.sound.json: line 2: null isn't allowed")]
    [InlineData("packages/p/a.sound.json", "{\n\n\"tempi\": 1 }", "a.sound.json: line 3, $.tempi: ")]
    [InlineData("packages/p/a.heights.txt", "1 2\n3 99999999999", "a.heights.txt: row 2: '99999999999' is no whole number")]
    [InlineData("packages/p/a.land.json", """{ "map": "gone.world.json" }""", "a.land.json: ")]
    [InlineData("packages/p/a.svg", """<svg width="8" height="8"><image href="b.png"/></svg>""", "line 1: 'b.png' lies outside the file")]
    [InlineData("packages/p/a.link", "", "a.link: it needs the path of a source")]
    [InlineData("packages.json", """{"rules":[{"files":"*","ship":"boat"}]}""", "packages.json: ")]
    [InlineData("packages.json", """{"rules":[{"files":"*","features":"force"}]}""", "packages.json: the rule for '*' needs features")]
    public void A_mistake_is_refused_with_its_file_and_the_output_stays(string file, string text, string expected)
    {
        Write("p/a.txt", "one");
        Publisher.Publish(To("out"));
        Assert.SkipWhen(file != "packages.json" && File.Exists(Path.Combine(OwnContent, file)), "This file system ignores case");
        var before = List(To("out"));
        WriteContent(file, text);
        Assert.Contains(expected, Assert.Throws<FormatException>(() => Publisher.Publish(To("out"))).Message);
        Assert.Equal(before, List(To("out")));
    }

    [Fact]
    public void A_dot_that_hides_the_type_gets_a_warning()
    {
        Write("p/a.b.lua", "return 1");
        Write("p/game.bytes.txt", "fine");
        Publisher.Publish(To("out"));
        Assert.Contains("a.b.lua: the client takes the type from the text after the first dot", Assert.Single(_warnings));
    }

    [Fact]
    public void An_overlay_replaces_files_and_its_rules_come_first()
    {
        Write("p/forced.txt", "one");
        Write("p/b.txt", "two");
        WriteContent("../overlay/packages/p/Forced.txt", "two");
        WriteContent("../overlay/packages.json", """{"rules":[{"files":"p/f*","features":".option"}]}""");
        Publisher.Publish(To("out") with { Overlay = OwnContent + "/../overlay" });
        Assert.Equal([$"b.txt---.plain.{0xb8a9f715dbb6}", $"forced.txt---.option.{0xb8a9f715dbb6}"],
            Directory.GetFiles(To("out").Out + "/file/p").Select(Path.GetFileName).Order());
    }

    [Theory]
    [InlineData("/backup_dev/meta.json", HttpStatusCode.OK)]
    [InlineData("/assets_dev/file/%2e%2e/meta.json", HttpStatusCode.NotFound)]
    [InlineData("/assets_dev/file%2f..%2fmeta.json", HttpStatusCode.NotFound)]
    [InlineData("/assets_dev//etc/passwd", HttpStatusCode.NotFound)]
    [InlineData("/assets_dev/%256deta.json", HttpStatusCode.NotFound)]
    [InlineData("/assets_dev/file", HttpStatusCode.NotFound)]
    public void The_server_offers_its_folder_and_nothing_else(string path, HttpStatusCode expected)
    {
        Write("p/a.txt", "one");
        using var client = WebRoute.Open(TimeSpan.FromSeconds(60));
        var address = new Uri(Assets.Address + path, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });
        using var response = client.Send(new(HttpMethod.Get, address), TestContext.Current.CancellationToken);
        Assert.Equal(expected, response.StatusCode);
    }
}
