/*
 * Checks how widgets below a KitPanel overlap, by drawing flat colours and reading the pixels back
 * instead of comparing reference pictures. Each test sets up ZVUIManager first, because the panel
 * hangs below its root. A test then changes a depth or the gray state and draws another frame
 * before it reads again, so it also shows that a change reaches widgets already drawn.
 */
using System.Numerics;
using Client.UI.Framework;
using Client.UI.Framework.Styles;
using Client.UI.Kit;
using Client.UI.Widgets.Texts;
using Client.UI.Widgets.Texts.Emoji;
using Engine;
using Engine.Drawing;
using Engine.UI.Layout;
using Xunit;

namespace Visual.Tests;

public sealed class KitTests : Drawn
{
    [Fact]
    public void Widgets_of_a_panel_are_drawn_by_depth()
    {
        ZVUIManager.Init(null);
        var panel = RectTransform.Create("panel", ZVUIManager.root).SceneObject.Add<KitPanel>();
        KitSprite Sprite(Color color, int depth)
        {
            var sprite = RectTransform.Create("sprite", panel.Transform).SceneObject.Add<KitSprite>();
            sprite.Color = color;
            sprite.Depth = depth;
            sprite.RectTransform.SizeDelta = new Vector2(2000);
            return sprite;
        }
        static Color32 Drawn()
        {
            Frame();
            // One pixel is enough, as each sprite is made large enough to cover the whole screen.
            return Screenshot.Take().Pixels[0];
        }
        var red = Sprite(new Color(1, 0, 0), 2);
        Sprite(new Color(0, 0, 1), 1);
        Assert.Equal(new Color32(255, 0, 0), Drawn());
        // Both depths are now 1, and blue is expected: at a tie the sprite created later lies on
        // top.
        red.Depth = 1;
        Assert.Equal(new Color32(0, 0, 255), Drawn());
    }

    [Fact]
    public void A_label_and_its_emoji_are_drawn_by_depth_and_a_grayed_sprite_has_no_colour()
    {
        ZVUIManager.Init(null);
        Vector2[] uv = [Vector2.UnitY, Vector2.One, Vector2.UnitX, Vector2.Zero];
        // The image is named 1f600, the hexadecimal code point of the emoji in the label's text,
        // and its green appears nowhere else.
        ZVUITextImgProvider.Add(ZVUITextImgProvider.IMG_SET_EMOJI,
            new TextImgSet(Dot(new Color(0, 1, 0)), new AtlasIndexAsset { imageList = [new() { name = "1f600", uv = uv }] }));
        var panel = RectTransform.Create("panel", ZVUIManager.root).SceneObject.Add<KitPanel>();
        var label = RectTransform.Create("label", panel.Transform).SceneObject.Add<KitLabel>();
        label.Depth = 2;
        label.FontSize = 200;
        label.Color = new Color(0, 0, 1);
        label.Content = "H😀";
        label.RectTransform.SizeDelta = new Vector2(600);
        var sprite = RectTransform.Create("sprite", panel.Transform).SceneObject.Add<KitSprite>();
        sprite.Depth = 1;
        sprite.Sprite = Dot(new Color(1, 0, 0));
        sprite.RectTransform.SizeDelta = new Vector2(2000);
        Color32 red = new(255, 0, 0), green = new(0, 255, 0), blue = new(0, 0, 255);

        // Superset asks only that the three colours are among those drawn, since smoothed letter
        // edges add blends of them.
        Assert.Superset(new HashSet<Color32> { red, green, blue }, Colours());
        // Depth 0 puts the label below the sprite's 1, so letters and emoji must both vanish and
        // leave red alone.
        label.Depth = 0;
        Assert.Equal([red], Colours());

        var gray = panel.SceneObject.Add<RestoreGrayColor>();
        gray.SetGray();
        // The exact shade is left open: one colour must fill the screen, with equal channels
        // between 40 and 200.
        Assert.True(Assert.Single(Colours()) is { R: > 40 and < 200 } shade && shade.R == shade.G && shade.G == shade.B);
        gray.Reset();
        Assert.Equal([red], Colours());

        static HashSet<Color32> Colours()
        {
            Frame();
            return [.. Screenshot.Take().Pixels];
        }

        static Sprite Dot(Color color)
        {
            var texture = new Texture(1, 1);
            texture.SetPixel(0, 0, color);
            texture.Upload();
            return new Sprite(texture, new Rect(0, 0, 1, 1), Vector2.Zero, 100);
        }
    }
}
