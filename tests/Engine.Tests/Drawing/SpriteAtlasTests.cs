using System.Numerics;
using Engine.Drawing;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Testing;
using Xunit;

namespace Engine.Tests.Drawing;

public sealed class SpriteAtlasTests : Headless
{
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
        later?.Invoke(atlas);
        Assert.Equal((found.Texture, found.Rect), (early.Texture, early.Rect));
        Assert.Same(found.Texture, image.MainTexture);
        Assert.Same(found.Texture, new Sprite("ok", "Common").Texture);
        Assert.Equal(["Common"], asked);
    }
}
