/*
 * Tests how pixels travel between memory and the GPU, through uploads, copies and cameras. The
 * tests fill a texture or a scene, bring it into a RenderTexture, and call Read before they look
 * at the target's memory, since copying and drawing happen on the GPU. Pixels that change after an
 * upload need another one to get there.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Xunit;

namespace Visual.Tests;

public sealed class TextureTests : Drawn
{
    [Fact]
    public void Parts_are_sent_copied_and_read_back()
    {
        var source = new Texture(4, 4);
        source.Upload();
        var target = new RenderTexture(8, 8);
        _ = target.Data;                // clears it: a new texture on the GPU may hold anything
        target.CopyFrom(source, new PixelArea(0, 0, 4, 4), 0, 0);
        source.Pixels[1 * 4 + 2] = new Color32(1, 2, 3, 4);
        source.Upload(new PixelArea(2, 1, 1, 1));
        // The marked pixel at (2, 1) lies one column and one row into this area, so it lands at
        // (6, 7). The area just fits: it ends in the target's last column and row.
        target.CopyFrom(source, new PixelArea(1, 0, 3, 2), 5, 6);
        target.Read();
        Assert.Equal(new Color32(1, 2, 3, 4), target.Pixels[7 * 8 + 6]);
        Assert.Equal(1, target.Pixels.ToArray().Count(p => p.A != 0 && p != default));
        // Four columns from x = 5 would end at 9, beyond the width of 8.
        Assert.Throws<ArgumentException>(() => target.CopyFrom(source, new PixelArea(0, 0, 4, 4), 5, 0));
    }

    [Fact]
    public void A_small_copy_of_a_picture_with_mipmaps_shows_its_average_colour()
    {
        // Sampling the first level alone would almost always miss the white column in every eight.
        var stripes = new Texture(256, 256, mipmaps: true);
        // The width is a multiple of 8, so the white pixels line up as columns.
        for (var i = 0; i < stripes.Pixels.Length; i++) stripes.Pixels[i] = i % 8 == 0 ? new Color32(255, 255, 255) : new Color32(0, 0, 0);
        stripes.Upload();
        Shapes.Square(Vector3.Zero, Color.White, 2.4f).Sprite = new Sprite(stripes, new Rect(0, 0, 256, 256), new Vector2(0.5f), 256);
        var target = new RenderTexture(4, 4);
        Shapes.Camera().Target = target;
        Frame();
        target.Read();
        // One white column in eight averages 255 / 8, about 32, and the range allows 8 either way.
        Assert.All(target.Pixels.ToArray(), pixel => Assert.InRange(pixel.R, 24, 40));
    }

    [Fact]
    public void Pictures_of_cameras_have_depth_and_begin_empty()
    {
        Surroundings.AmbientLight = Color.White;
        var near = Shapes.Cube(Vector3.Zero, new Color(1, 0, 0), 2);
        var far = Shapes.Cube(new Vector3(0, 0, 5), new Color(0, 0, 1), 2);
        var target = RenderTexture.Rent(3, 3);
        var camera = Shapes.Camera();
        camera.Target = target;
        camera.Clear = ClearMode.Depth;
        Frame();
        target.Read();
        // Pixel 4 is the middle of the 3 by 3 picture, where both cubes lie and the nearer one
        // must win.
        Assert.Equal(new Color32(255, 0, 0), target.Pixels[4]);
        far.SceneObject.Active = false;
        near.SceneObject.Active = false;
        // The camera clears only depth, yet the red of the previous frame must be gone.
        Frame();
        target.Read();
        Assert.Equal(default, target.Pixels[4]);
    }

    [Theory]
    [InlineData(PixelFormat.Rgba8)]
    [InlineData(PixelFormat.Alpha8)]
    [InlineData(PixelFormat.RgbaFloat)]
    public void Every_format_keeps_its_pixels(PixelFormat format)
    {
        var source = new Texture(3, 2, format);
        // The value lies far outside 0 to 1, so a path that clamps or goes through bytes would
        // lose it. The byte formats get a rising pattern that ends at 23 * 7 = 161 at most and so
        // never wraps.
        if (format == PixelFormat.RgbaFloat) MemoryMarshal.Cast<byte, float>(source.Data.AsSpan()).Fill(-1234.5f);
        else for (var i = 0; i < source.Data.Length; i++) source.Data[i] = (byte)(i * 7);
        var target = new RenderTexture(3, 2, 0, format);
        target.CopyFrom(source, new PixelArea(0, 0, 3, 2), 0, 0);
        target.Read();
        Assert.Equal(source.Data, target.Data);
    }
}
