/*
 * Checks sprites that know just a name and an atlas tag and get their picture once
 * SpriteAtlas.Bringer delivers the atlas. The Bringer receives the tag and a callback, which it
 * may call at once, later, or with null. The tests cover both timings and the replacement of an
 * atlas after a reload.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Testing;
using Xunit;

namespace Engine.Tests.Drawing;

public sealed class SpriteAtlasTests : Headless
{
    /// <summary>
    /// With true the atlas arrives inside the Bringer's own call, with false after the test has
    /// seen the sprite waiting. Both must end in the same state.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sprite_shows_when_its_atlas_comes(bool atOnce)
    {
        var found = new Sprite(new Texture(8, 4), new Rect(0, 0, 4, 4), Vector2.Zero) { Name = "ok" };
        var atlas = new SpriteAtlas { Sprites = [found] };
        var asked = new List<string>();
        Action<SpriteAtlas?>? later = null;
        var early = new Sprite("ok", "Common");                     // created before any atlas is available
        var image = RectTransform.Create("image").SceneObject.Add<Image>();
        image.Sprite = early;
        SpriteAtlas.Bringer = (tag, done) =>
        {
            asked.Add(tag);
            if (atOnce) done(atlas);
            else later = done;
        };
        Assert.Equal(!atOnce, early.IsWaiting);
        // Does nothing in the immediate case, where no callback was stored.
        later?.Invoke(atlas);
        Assert.Equal((found.Texture, found.Rect), (early.Texture, early.Rect));
        // The image got its sprite before the picture existed, so it must pick up the change by
        // itself.
        Assert.Same(found.Texture, image.MainTexture);
        Assert.Same(found.Texture, new Sprite("ok", "Common").Texture);
        // The sprite made after the delivery uses the atlas that is already known, so the tag is
        // asked for just once.
        Assert.Equal(["Common"], asked);
    }

    [Fact]
    public void After_a_reload_sprites_show_what_their_atlas_has_become()
    {
        // The first atlas holds edited alone, so the sprite added is reported and stays without a
        // picture until the reload.
        Expect("the atlas 'Common' has no sprite 'added'");
        static SpriteAtlas Atlas(params string[] names) =>
            new() { Sprites = [.. names.Select(static name => new Sprite(new Texture(4, 4)) { Name = name })] };
        var old = Atlas("edited");
        SpriteAtlas.Bringer = (_, done) => done(old);
        Sprite edited = new("edited", "Common"), added = new("added", "Common");
        Assert.Same(old.Sprites[0].Texture, edited.Texture);

        SpriteAtlas? brought = null;                    // it is still being loaded
        // Setting a Bringer again makes the atlas be asked for anew. An answer of null must leave
        // the old picture in place, so nothing vanishes during a reload.
        SpriteAtlas.Bringer = (_, done) => done(brought);
        Assert.Same(old.Sprites[0].Texture, edited.Texture);
        brought = Atlas("edited", "added");
        // The Bringer is set once more because the previous request was already answered with
        // null; changing the variable alone triggers nothing.
        SpriteAtlas.Bringer = (_, done) => done(brought);
        // The sprites that existed before the reload follow the new atlas, including the one that
        // had found nothing in the old one.
        Assert.Equal([brought.Sprites[0].Texture, brought.Sprites[1].Texture, brought.Sprites[1].Texture],
            new[] { edited.Texture, added.Texture, new Sprite("added", "Common").Texture });
    }
}
