/*
 * Redraws the scene and the GUI on demand, reads the result back from the GPU into a new texture,
 * and can write that texture as a PNG file.
 */
using System.Runtime.InteropServices;
using Engine.Devices;
using Engine.Drawing.Formats;
using Engine.Drawing.Painting;
using Engine.UI.Immediate;

namespace Engine.Drawing;

public static class Screenshot
{
    /// <summary>Captures the scene as it is now, also between two frames. The result is opaque, whatever alpha the window holds.</summary>
    public static Texture Take()
    {
        Graphics.IsRepeatingFrame = true;
        try
        {
            CameraPass.Run();
            GuiPicture.Paint();
        }
        finally
        {
            // Cleared even if drawing throws, so the flag can't stay set for later frames.
            Graphics.IsRepeatingFrame = false;
        }
        var place = Screen.Area;
        var area = new PixelArea((int)place.X, (int)place.Y, (int)place.Width, (int)place.Height);
        var picture = new Texture(area.Width, area.Height) { Name = "screenshot" };
        Graphics.Gpu.Read(0, area, PixelFormat.Rgba8, MemoryMarshal.AsBytes(picture.Pixels));
        foreach (ref var pixel in picture.Pixels) pixel.A = 255;
        return picture;
    }

    public static void Save(string file)
    {
        var picture = Take();
        File.WriteAllBytes(file, PictureFile.ToPng(picture));
        // Each call of Take makes a new texture, which isn't needed here once the file is written.
        picture.DestroyNow();
    }
}
