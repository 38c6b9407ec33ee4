/*
 * Puts all the sprites into one scene and checks them in a single picture. The upper row shows
 * tint, turn and flips, and below it lie a tiled sprite and three that overlap. Add gives each a
 * texture from Corner, whose four corners differ, so that a turn or a flip can be seen.
 */
using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Xunit;

namespace Visual.Tests;

public class SpriteTests : Drawn
{
    [Fact]
    public void Sprites_are_tinted_turned_flipped_tiled_and_sorted()
    {
        Shapes.Camera();
        Add(new Vector3(-1, 0.6f, 0), Color.White);
        Add(new Vector3(-0.3f, 0.6f, 0), new Color(1, 0.5f, 0.5f)).Transform.LocalEuler = new Vector3(0, 0, 30);
        Add(new Vector3(0.4f, 0.6f, 0), Color.White).FlipX = true;
        Add(new Vector3(1.1f, 0.6f, 0), Color.White).FlipY = true;
        var tiled = Add(new Vector3(-0.8f, -0.5f, 0), new Color(0.5f, 1, 0.5f));
        tiled.Tiled = true;
        tiled.Size = new Vector2(1.2f, 0.8f);
        // Three that overlap: nearer ones, later ones and higher orders lie on top.
        Add(new Vector3(0.5f, -0.4f, 0), new Color(1, 0, 0, 0.8f)).SortingOrder = 1;
        // Green comes before blue but lies nearer, at z = 0 against 1, so it covers blue. Red was
        // added before both and is on top only through its order of 1.
        Add(new Vector3(0.7f, -0.5f, 0), new Color(0, 1, 0));
        Add(new Vector3(0.9f, -0.6f, 1), new Color(0, 0, 1));
        Frame();
        Check("sprites");
    }

    static SpriteRenderer Add(Vector3 place, Color color)
    {
        var item = new SceneObject("sprite").Add<SpriteRenderer>();
        item.Sprite = new Sprite(Corner(), new Rect(0, 0, 50, 50), new Vector2(0.5f));
        item.Color = color;
        item.Transform.LocalPosition = place;
        return item;
    }

    /// <summary>A texture that darkens towards its lower left corner and has a white spot near the upper left.</summary>
    static Texture Corner()
    {
        var texture = new Texture(50, 50);
        // Rows count from the bottom, so the white spot fills the 14 rows above y = 35. Elsewhere
        // red grows with x and green with y, from 100 to at most 198, which stays within a byte.
        for (var y = 0; y < 50; y++)
            for (var x = 0; x < 50; x++)
                texture.Pixels[y * 50 + x] = x < 15 && y > 35
                    ? new Color32(255, 255, 255)
                    : new Color32((byte)(100 + x * 2), (byte)(100 + y * 2), 150);
        return texture;
    }
}
