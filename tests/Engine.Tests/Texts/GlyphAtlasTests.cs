/*
 * Checks the glyph atlas alone and then through the texts that use it. The first test packs random
 * rectangles into its own atlas and reads back the pixels of earlier ones after each addition,
 * while the atlas grows and until it starts anew. The second uses the shared atlas, whose version
 * number tells a generator that its texture coordinates are out of date.
 */
using Engine.UI.Texts;
using Xunit;

namespace Engine.Tests.Texts;

public class GlyphAtlasTests
{
    /// <summary>Each glyph is filled with its own number, so that overlapping placements are detected.</summary>
    [Fact]
    public void Pictures_stay_whole_while_it_grows_and_until_it_starts_anew()
    {
        var atlas = new GlyphAtlas(1024);
        var places = new List<(int X, int Y, int Width, int Height)>();
        var random = new Random(1);
        var versions = new List<(int, int, int)>();
        // Nothing counts up here: the loop runs until the additions have pushed the version to 3.
        for (var version = 0; version < 3;)
        {
            int width = random.Next(4, 50), height = random.Next(4, 50);
            var picture = new byte[width * height];
            // Values run from 1 to 255 and then repeat, so blank pixels, being 0, can't pass for a
            // picture.
            Array.Fill(picture, (byte)(places.Count % 255 + 1));
            Assert.True(atlas.TryAdd(picture, width, width, height, out var x, out var y));
            if (atlas.Version != version)
            {
                version = atlas.Version;
                versions.Add((version, atlas.Texture.Width, atlas.Texture.Height));
                // At version 3 the size stays 1024 by 1024 and the old places no longer hold, so
                // the loop ends before checking them.
                if (version == 3) break;
            }
            places.Add((x, y, width, height));
            for (var i = 0; i < places.Count; i++)
            {
                var place = places[i];
                for (var row = place.Y; row < place.Y + place.Height; row++)
                {
                    var pixels = atlas.Texture.Data.AsSpan(row * atlas.Texture.Width + place.X, place.Width);
                    Assert.Equal(-1, pixels.IndexOfAnyExcept((byte)(i % 255 + 1)));
                }
            }
        }
        Assert.Equal([(1, 1024, 512), (2, 1024, 1024), (3, 1024, 1024)], versions);
        Assert.False(atlas.TryAdd(new byte[2000], 2000, 2000, 1, out _, out _));
    }

    /// <summary>After the atlas has changed, the text's texture coordinates change and nothing else does.</summary>
    [Fact]
    public void Texts_follow_the_atlas()
    {
        var generator = new TextGenerator();
        var settings = new TextSettings { FontSize = 20, HorizontalOverflow = true, VerticalOverflow = true };
        generator.Generate("Text", settings);
        var before = generator.Vertices.ToArray();
        var version = GlyphAtlas.Shared.Version;
        for (var size = 200; GlyphAtlas.Shared.Version == version; size++)
            new TextGenerator().Generate("FILLS THE ATLAS", settings with { FontSize = size });
        // The same text and settings would return false if the atlas hadn't changed.
        Assert.True(generator.Generate("Text", settings));
        Assert.NotEqual(before, generator.Vertices.ToArray());
        Assert.Equal(before.Select(v => v.Position), generator.Vertices.ToArray().Select(v => v.Position));
    }
}
