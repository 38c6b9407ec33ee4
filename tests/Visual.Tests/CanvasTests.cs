/*
 * Draws user interface parts on one canvas and compares the whole window with reference pictures.
 * The constructor runs anew for each test and builds the canvas with its camera. Each test then
 * places its graphics through Add, lets one or more frames pass and calls Check. Framed supplies a
 * sprite whose border and corners show how it was stretched, cut or turned.
 */
using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using Xunit;

namespace Visual.Tests;

public class CanvasTests : Drawn
{
    readonly RectTransform _root;

    public CanvasTests()
    {
        _root = RectTransform.Create("canvas");
        var camera = RectTransform.Create("camera", _root).SceneObject.Add<Camera>();
        camera.Orthographic = true;
        // Half of the window's 240 pixels in height, so one unit of the canvas covers one pixel
        // and the positions below can be read as pixels.
        camera.Size = 120;
        camera.Near = -500;
        camera.Far = 500;
        camera.Background = new Color(0.15f, 0.2f, 0.3f);
        _root.SceneObject.Add<Canvas>().Camera = camera;
    }

    [Fact]
    public void Images_are_stretched_sliced_tiled_and_filled()
    {
        var sprite = Framed();
        var x = 0;
        foreach (var kind in new[] { ImageKind.Simple, ImageKind.Sliced, ImageKind.Tiled })
        {
            var image = Add<Image>(10 + 80 * x++, 170, 70, 60);
            image.Sprite = sprite;
            image.Kind = kind;
        }
        x = 0;
        foreach (var method in Enum.GetValues<FillMethod>())
            for (var origin = 0; origin < 2; origin++)
            {
                var image = Add<Image>(10 + 30 * x, origin == 0 ? 130 : 95, 28, 28);
                image.Sprite = sprite;
                image.Kind = ImageKind.Filled;
                image.FillMethod = method;
                image.FillOrigin = origin;
                image.FillAmount = 0.4f;
                // The direction changes together with the origin: origin 0 is only shown
                // clockwise, origin 1 only the other way round.
                image.FillClockwise = origin == 0;
                // Adds 0 after the first origin and 1 after the second, so both origins of a
                // method share a column, at y 130 and 95, before the next method moves 30 to the
                // right.
                x += origin;
            }
        Frame();
        Check("images");
    }

    /// <summary>
    /// Columns: nested masks with padding, one over a canvas of its own; faded groups; a sprite between two canvases; texts.
    /// </summary>
    [Fact]
    public void Masks_groups_orders_and_texts_look_right()
    {
        var outer = Add<Image>(10, 150, 80, 80);
        outer.Color = new Color(0, 0, 0, 0.4f);
        outer.SceneObject.Add<RectMask>().Padding = new Vector4(0, 10, 0, 0);
        // Reaches from 40 to 120 across and from -20 to 60 upwards in a parent of 80 by 80, so it
        // sticks out on the right and below, where the outer mask has to cut it.
        var inner = Add<Image>(40, -20, 80, 80, outer.Transform);
        inner.Color = new Color(1, 0.5f, 0);
        inner.SceneObject.Add<RectMask>();
        // Sticks out 20 to the left of the inner mask. As it gets a canvas with its own sorting,
        // the picture shows whether masks still reach into such a canvas.
        var canvas = Add<Image>(-20, 20, 50, 30, inner.Transform);
        canvas.Color = new Color(0, 0.8f, 0.2f);
        var raised = canvas.SceneObject.Add<Canvas>();
        raised.OverrideSorting = true;
        raised.SortingOrder = 1;

        var group = Add<Image>(100, 150, 80, 80);
        group.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        Add<Image>(10, 10, 40, 40, group.Transform).Color = new Color(1, 0, 0);
        Add<Image>(30, 30, 40, 40, group.Transform).Color = new Color(0, 0, 1, 0.5f);

        var sprite = new SceneObject("sprite").Add<SpriteRenderer>();
        sprite.Sprite = Framed();
        sprite.SortingOrder = 5;
        sprite.Transform.LocalPosition = new Vector3(70, 70, 0);
        // At 100 pixels per unit the sprite is 0.2 units wide, so this makes it 50. World zero is
        // the middle of the canvas, so (70, 70) is (230, 190) from the lower left corner. There it
        // overlaps both images made by the loop below, and its order 5 lies between their 4 and 6.
        sprite.Transform.LocalScale = new Vector3(250);
        // An effect inside a window is clipped by the values set on its material.
        var effect = new SceneObject("effect").Add<SpriteRenderer>();
        effect.Sprite = Framed();
        effect.SortingOrder = 5;
        effect.Transform.LocalPosition = new Vector3(130, 70, 0);
        // Makes the effect 40 wide, from 110 to 150 around its x of 130. The area set below runs
        // from 115 to 145, so a strip of 5 is cut from either side.
        effect.Transform.LocalScale = new Vector3(200);
        effect.Material = Material.Sprite;
        effect.Material!.Values.SetVector("_Area", new Vector4(115, 60, 145, 200));
        foreach (var (order, y, color) in new[] { (4, 195, new Color(0, 1, 1)), (6, 165, new Color(1, 0, 1)) })
        {
            var image = Add<Image>(200, y, 60, 25);
            image.Color = color;
            var layer = image.SceneObject.Add<Canvas>();
            layer.OverrideSorting = true;
            layer.SortingOrder = order;
        }

        var text = Add<Text>(10, 75, 180, 60);
        text.FontSize = 16;
        text.Content = "Sharp <b>text</b>, <color=#ffcc00>wrapped</color>\n中文 ที่นี่";
        text.SceneObject.Add<Shadow>().EffectColor = Color.Black;
        var outlined = Add<Text>(10, 20, 300, 40);
        outlined.FontSize = 28;
        outlined.Color = new Color(1, 0.9f, 0.6f);
        outlined.Content = "Outlined";
        outlined.Anchor = TextAnchor.MiddleCenter;
        var outline = outlined.SceneObject.Add<Outline8>();
        outline.EffectColor = new Color(0.5f, 0, 0);
        outline.EffectDistance = new Vector2(2);
        Frame();
        Check("canvas-parts");
    }

    /// <summary>
    /// The sparks lie above the first picture and below the second, end at the mask's edge, and are half faded with their group.
    /// </summary>
    [Fact]
    public void Particles_as_UI_keep_their_place_under_a_mask_and_a_group()
    {
        var mask = Add<Image>(100, 60, 120, 120);
        mask.Color = Color.Black;
        mask.SceneObject.Add<RectMask>();
        var graphic = Add<ParticleGraphic>(60, 60, 0, 0, mask.Transform);
        graphic.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        // Siblings are drawn in the order in which they were added, so this picture has to be
        // added after the graphic to cover the sparks.
        Add<Image>(0, 50, 120, 20, mask.Transform).Color = new Color(0.8f, 0.3f, 0.2f);
        var sparks = new SceneObject("sparks", graphic.Transform).Add<ParticleEmitter>();
        // The fixed seed and the fixed time steps below give the same sparks in each run;
        // otherwise no reference picture could match.
        sparks.Seed = 7;
        sparks.Shape = ParticleShape.Ball;
        sparks.Rate = 150;
        sparks.Lifetime = 2;
        sparks.StartSpeed = 60;
        sparks.StartSize = 8;
        graphic.RefreshParticles();
        // 60 steps of 1/30 second make 2 seconds, one whole lifetime, so the emitter has reached
        // its full number of about 150 * 2 = 300 sparks.
        Frames(60, 1.0 / 30);
        Check("particles_as_ui");
    }

    /// <summary>
    /// Columns: the default shader, light, dark, grey, and an alpha mask in the shape of a disc. Rows: opaque; half faded; under a mask
    /// with soft edges. At the bottom, frames 0 to 6 of a sheet of two rows: red, green, blue, yellow, cyan, white, and red again.
    /// </summary>
    [Fact]
    public void The_shaders_of_the_battles_panels_look_right()
    {
        var sprite = Framed();
        var disc = new Texture(32, 32);
        // The column is i % 32, the row i / 32, and 15.5 is the middle. Alpha is 1 up to 14 pixels
        // from there, 0 from 15 on, and falls evenly in between, which gives the disc a soft edge.
        for (var i = 0; i < disc.Pixels.Length; i++)
            disc.Pixels[i] = new Color(0, 0, 0, Math.Clamp(15 - new Vector2(i % 32 - 15.5f, i / 32 - 15.5f).Length(), 0, 1));
        // The order here is the order of the columns, and the alpha mask has to stay last, since
        // the next statement gives the disc to the last entry.
        Material?[] looks = [null, FightMaterial("button_light"), FightMaterial("button_dark"), FightMaterial("button_grey"),
            FightMaterial("alpha_mask")];
        looks[^1]!.Values.SetTexture("_MaskTex", disc);
        var rows = Array.ConvertAll([180, 120, 60], y => Add<Image>(0, y, 320, 50));
        foreach (var row in rows)
        {
            // The row's own picture is invisible. It only serves as the parent that carries the
            // group or the mask for its five images.
            row.Alpha = 0;
            for (var x = 0; x < looks.Length; x++)
            {
                var image = Add<Image>(10 + 62 * x, 0, 50, 50, row.Transform);
                image.Sprite = sprite;
                image.Material = looks[x];
            }
        }
        rows[1].SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        var mask = rows[2].SceneObject.Add<RectMask>();
        mask.Padding = new Vector4(0, 8, 0, 0);
        mask.Softness = new Vector2(0, 20);

        // Pixel rows count from the bottom, so the second half of the list, red, green and blue,
        // is the upper row and holds frames 0 to 2. The point filter keeps colours from mixing
        // when one pixel is stretched over a whole image.
        var sheet = new Texture(3, 2) { Filter = TextureFilter.Point };
        ((Color32[])[new(255, 255, 0), new(0, 255, 255), new(255, 255, 255), new(255, 0, 0), new(0, 255, 0),
            new(0, 0, 255)]).CopyTo(sheet.Pixels);
        for (var frame = 0; frame < 7; frame++)
        {
            var image = Add<RawImage>(10 + 43 * frame, 10, 40, 40);
            image.Texture = sheet;
            image.Material = FightMaterial("sheet");
            // The four steps below take 1 second, so a speed of 2.5 counts to 2.5, the middle of
            // frame 2, where a small error in time can't tip it into a neighbour. 6.5 passes the
            // end of the 2 * 3 frames and wraps round to frame 0.
            foreach (var (name, value) in (ReadOnlySpan<(string, float)>)[("_RowCount", 2), ("_ColCount", 3), ("_Speed", frame + 0.5f)])
                image.Material.Values.SetFloat(name, value);
        }
        Frames(4, 0.25);
        Check("panel-shaders");

        // Each call makes a material of its own, so the seven images of the sheet can hold
        // different speeds.
        static Material FightMaterial(string name)
        {
            var file = Path.Combine(Folders.Content, $"packages/fightgame/fightgame/shader/shader_{name}.bundle/shader_{name}.shader");
            return new Material(Shader.Read(File.ReadAllText(file), file));
        }
    }

    /// <summary>
    /// Anchors and pivot are all zero, so x and y lead from the parent's lower left corner to that
    /// of the new graphic. Without a parent, it goes directly on the canvas.
    /// </summary>
    T Add<T>(float x, float y, float width, float height, Transform? parent = null) where T : Graphic, new()
    {
        var rect = RectTransform.Create(typeof(T).Name, parent ?? _root);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.Zero;
        rect.Pivot = Vector2.Zero;
        rect.AnchoredPosition = new Vector2(x, y);
        rect.SizeDelta = new Vector2(width, height);
        return rect.SceneObject.Add<T>();
    }

    /// <summary>20 pixels wide, with a frame of 5 and a spot in each corner.</summary>
    static Sprite Framed()
    {
        var texture = new Texture(20, 20);
        for (var y = 0; y < 20; y++)
            for (var x = 0; x < 20; x++)
            {
                // Edge is the distance to the nearest side, corner the larger of the distances in
                // x and y. The pixel (1, 10) has 1 and 9 and belongs to the frame; (1, 2) has 1
                // and 2 and belongs to a spot; (10, 10) has 9 and 9 and keeps the gradient.
                int edge = Math.Min(Math.Min(x, 19 - x), Math.Min(y, 19 - y)), corner = Math.Max(Math.Min(x, 19 - x), Math.Min(y, 19 - y));
                var color = new Color32((byte)(x * 12), (byte)(y * 12), 255);
                // Tested before the edge, because a pixel in a corner spot also lies within the
                // frame and would take its colour.
                if (corner < 3) color = new Color32(255, 255, 0);
                else if (edge < 5) color = new Color32(200, 60, 40);
                texture.Pixels[y * 20 + x] = color;
            }
        // The border of 5 equals the width of the painted frame, so a sliced image should show the
        // frame unstretched.
        return new Sprite(texture, new Rect(0, 0, 20, 20), new Vector2(0.5f), 100, new Vector4(5));
    }
}
