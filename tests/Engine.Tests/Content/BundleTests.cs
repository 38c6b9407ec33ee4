/*
 * Builds asset bundles as zip files in memory and checks what loading from them gives: assets,
 * references between files, errors for damaged or endless content, and what is left after
 * unloading. Zip packs the files and Open hands them to AssetBundle.Open, while tests that need
 * damage change the bytes in between. Errors are announced with Expect before the load that causes
 * them.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.IO.Hashing;
using System.Text;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Meshes;
using Testing;
using Xunit;

namespace Engine.Tests.Content;

public sealed class BundleTests : Headless
{
    static byte[] Png(int side) => PictureFile.ToPng(new Texture(side, side));

    /// <summary>A content is bytes or text.</summary>
    static byte[] Zip(params (string Name, object Content)[] files)
    {
        var bytes = new MemoryStream();
        // The archive writes its table of contents when it is disposed, so this block must end
        // before the bytes are taken.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in files)
            {
                // Stored without compression, a text stays readable in the bytes, where a test can
                // find and change it.
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(content as byte[] ?? Encoding.UTF8.GetBytes((string)content));
            }
        }
        return bytes.ToArray();
    }

    static AssetBundle Open(string name, params (string, object)[] files) => AssetBundle.Open(new MemoryStream(Zip(files)), name);

    static string Showing(string sprite) => $$"""{ "name": "shown", "RectTransform": {}, "Image": { "Sprite": "{{sprite}}" } }""";

    [Fact]
    public void An_asset_is_found_by_path_or_by_name_and_the_type_decides()
    {
        var bundle = Open("a", ("Art/", ""), ("Art/Hero.png", Png(2)), ("hero.template.json", """{ "name": "template" }"""), ("Tables/hero.csv", "1,2"));
        // Three files answer to hero, whatever the case of the letters. Without a type the
        // template is chosen; the picture serves as Texture and as Sprite over one and the same
        // texture.
        Assert.Equal("template", bundle.Load("HERO")!.Name);
        Assert.Same(bundle.Load<Texture>("art/hero.png"), bundle.Load<Sprite>("hero")!.Texture);
        Assert.Equal("1,2", bundle.Load<TextAsset>("hero")!.Text);
        Assert.Null(bundle.Load<Material>("hero"));
        Assert.False(bundle.Contains("villain"));
    }

    [Fact]
    public void References_lead_into_the_same_bundle_another_one_or_the_resources()
    {
        AddSharedResources();
        var other = Open("ui%common", ("frame.png", Png(2)));
        // A plain path is looked for in the bundle itself and, like pictures/piece, in the
        // resources; a name and a colon in front lead to another open bundle. No bundle called
        // closed is open, so that sprite is reported and stays null.
        var bundle = Open("a", ("art/own.png", Png(2)), ("a.template.json", Showing("art/own")),
            ("b.template.json", Showing("ui%common:frame")),
            ("c.template.json", Showing("pictures/piece")), ("d.template.json", Showing("closed:frame")));
        Sprite? SpriteOf(string name) => bundle.Load<SceneObject>(name)!.Get<Image>()!.Sprite;
        Assert.Same(bundle.Load("own"), SpriteOf("a"));
        Assert.Same(other.Load("frame"), SpriteOf("b"));
        Assert.Same(Resources.Load<Sprite>("pictures/piece"), SpriteOf("c"));
        Expect(
            "Template 'a.assetbundle:d.template.json', object 'shown', Image.Sprite: "
                + "there is no Sprite \"closed:frame\" in an open bundle");
        Assert.Null(SpriteOf("d"));
    }

    [Theory]
    [InlineData(2, 1, false, "'t0.template.json' contains itself")]
    [InlineData(2, 1, true, "contains itself")]
    [InlineData(20_000, 1, false, "more than 32 files refer to one another")]
    [InlineData(20_000, 1, true, "more than 32 files refer to one another")]
    [InlineData(16, 2, false, "more than 20000 objects")]
    public void A_ring_of_templates_gives_an_error_however_long_or_branched_it_is(int length, int branches, bool isLater, string error)
    {
        // Each file holds the next one as often as branches says, and the last holds the first.
        // Sixteen files stay below the limit of 32, but doubling at every step would make 2 to the
        // 16th, or 65536, objects and so meets the other limit.
        var bundle = Open("a", [.. Enumerable.Range(0, length).Select(i =>
            ($"t{i}.template.json", (object)$$"""{ "children": [{{string.Join(',', Enumerable.Repeat($$"""{ "template": "t{{(i + 1) % length}}" }""", branches))}}] }"""))]);
        Allow("contains itself");
        Allow(error);
        Expect(error);
        if (isLater)
        {
            var request = bundle.LoadLater("t0");
            while (!request.IsDone) Host.RunFrame();
        }
        Assert.NotNull(bundle.Load<SceneObject>("t0"));
    }

    [Fact]
    public void A_request_decodes_all_that_a_template_needs_away_from_the_main_thread()
    {
        var bundle = Open("a", ("large.png", Png(1024)), ("a.template.json", Showing("large")));
        Clock.FollowRealTime();
        // Counts what this thread allocates, so pixels decoded on another thread don't show.
        var before = GC.GetAllocatedBytesForCurrentThread();
        var request = bundle.LoadLater("a");
        Assert.False(request.IsDone);
        // No frame runs during this wait, so the decoding can't depend on the main loop; frames
        // are needed only to finish the request.
        Assert.True(SpinWait.SpinUntil(() => request.IsDecoded, 60_000));
        while (!request.IsDone) Host.RunFrame();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 3_000_000);          // the pixels alone take 4 MB
        Assert.Equal(1024, ((SceneObject)request.Asset!).Get<Image>()!.MainTexture!.Width);
    }

    [Fact]
    public void A_damaged_asset_gives_an_error_and_no_object_and_a_damaged_file_throws()
    {
        var bytes = Zip(("bad.png", "no picture"), ("good.txt", "good"), ("flipped.txt", "unharmed"));
        // One flipped bit breaks the entry's checksum but leaves the archive readable.
        bytes[bytes.AsSpan().IndexOf("unharmed"u8)] ^= 1;
        var bundle = AssetBundle.Open(new MemoryStream(bytes), "a");
        Expect("bad.png' can't be read as Texture");
        Expect("flipped.txt' can't be read as TextAsset");
        var request = bundle.LoadLater("bad");
        Frame();
        Assert.True(request is { IsDone: true, Asset: null });
        Assert.Null(bundle.Load("flipped"));
        Assert.NotNull(bundle.Load("good"));
        // A zip file's table of contents is at its end, so the first half of a file has none.
        Assert.Throws<InvalidDataException>(() => AssetBundle.Open(new MemoryStream(bytes[..(bytes.Length / 2)]), "cut"));
    }

    /// <summary>The picture's size in bytes overflows an int to a small number, so its decoder would write far beyond the buffer.</summary>
    [Fact]
    public void A_stated_size_that_cannot_be_true_is_refused_before_anything_is_allocated()
    {
        var png = PictureFile.ToPng(new Texture(16384, 32));
        // 16384 * 65537 * 4 bytes are 4295032832, which an int cuts down to 65536.
        BinaryPrimitives.WriteInt32BigEndian(png.AsSpan(20), 65537);            // the height
        // The checksum covers the chunk's type and its 13 bytes of data. Made anew, it lets the
        // false height get past the check for damage.
        BinaryPrimitives.WriteUInt32BigEndian(png.AsSpan(29), Crc32.HashToUInt32(png.AsSpan(12, 17)));
        var bytes = Zip(("vast.txt", "small"), ("vast.png", png));
        // Finds the first entry in the table of contents, vast.txt because it was packed first,
        // and overstates its unpacked size, which stands 24 bytes in.
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(bytes.AsSpan().IndexOf("PK\u0001\u0002"u8) + 24), 2_000_000_000);
        var bundle = AssetBundle.Open(new MemoryStream(bytes), "a");
        Expect("too large");
        Expect("2000000000 bytes");
        Assert.Null(bundle.Load<Texture>("vast"));
        Assert.Null(bundle.Load<TextAsset>("vast"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Unloading_destroys_the_assets_or_leaves_them_whole(bool withObjects)
    {
        var path = Path.Combine(Folders.Data, "ui%a.assetbundle");
        File.WriteAllBytes(path, Zip(("note.txt", "note"), ("late.png", Png(2))));
        var bundle = AssetBundle.Open(path);
        File.Delete(path);
        var note = bundle.Load<TextAsset>("note")!;
        var late = bundle.LoadLater("late");
        Assert.Equal("ui%a", bundle.Name);
        bundle.Unload(withObjects);
        Frame();
        // The request was still open when the bundle went, so it has to end without an asset
        // instead of waiting for ever.
        Assert.True(bundle == null && late is { IsDone: true, Asset: null });
        Assert.Equal(withObjects, note == null);
        Resources.Unload(note!);
        if (!withObjects) Assert.Equal("note", note!.Text);
    }

    [Fact]
    public void A_missing_atlas_is_asked_for_once_a_second_while_it_is_needed()
    {
        AssetBundle? atlas = null;
        var asked = 0;
        // Reads the variable at each call, so the answer is null until the test has opened the
        // atlas.
        SpriteAtlas.Bringer = (tag, done) =>
        {
            asked++;
            done(atlas?.Load<SpriteAtlas>(tag));
        };
        var image = Open("a", ("a.template.json", Showing("atlas:icons/sword"))).Load<SceneObject>("a")!.Copy().Get<Image>()!;
        Frames(20, 0.125);
        // 20 frames of 0.125 are 2.5 seconds, which leaves room for two or three requests a second
        // apart.
        Assert.InRange(asked, 2, 3);
        image.SceneObject.Active = false;
        asked = 0;
        Frames(20, 0.125);
        Assert.Equal(0, asked);

        image.SceneObject.Active = true;
        for (var round = 0; round < 2; round++)             // the second time after the atlas was released
        {
            Assert.Same(Texture.Clear, image.MainTexture);
            atlas = Open("icons", ("page.png", Png(8)), ("icons.atlas.json", """{ "Page": "page", "Parts": [{ "Name": "sword", "Rect": [2, 2, 4, 4] }] }"""));
            // 1.25 seconds are long enough for the next request to fall due.
            Frames(10, 0.125);
            Assert.Equal((atlas.Load<Texture>("page"), new Rect(2, 2, 4, 4)), (image.MainTexture, image.Sprite!.Rect));
            atlas.Unload(withObjects: true);
        }
    }
}
