/*
 * Draws one frame: Run gathers the base cameras, sorts them, clears the window if need be and
 * hands each camera to Draw, which finds its pixels and then draws its overlays on the same area.
 * A pass number, raised once in each Run that draws, tells whether a texture was already cleared
 * in this frame. Bones must be reset before the first camera draws, since all cameras of the frame
 * share them.
 */
using System.Numerics;
using Engine.Devices;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// The frame step in which cameras draw, ordered by depth. Cameras with a render texture come first, so that no stale texture is shown.
/// Every target starts the frame empty, whatever its cameras clear.
/// </summary>
static class CameraPass
{
    static readonly List<Camera> s_order = [];
    static int s_pass;

    public static void Run()
    {
        DrawList.All.Refresh();             // releases destroyed drawables even if no camera draws
        if (Host.Window.Minimised) return;
        Globals.Values.SetVector("_Time", new Vector4((float)(Clock.Time - Clock.SceneStart), 0, 0, 0));
        Graphics.DeleteAbandoned();
        BoneTexture.NextFrame();
        s_pass++;
        s_order.Clear();
        for (var i = 0; i < Camera.All.Count; i++)          // foreach over an interface would allocate
            if (!Camera.All[i].IsOverlay) s_order.Add(Camera.All[i]);
        // False sorts before true, so cameras with a texture lead. The sort isn't stable;
        // InstanceId keeps cameras of equal depth from swapping places.
        s_order.Sort(static (a, b) => (!HasTexture(a), a.Depth, a.InstanceId).CompareTo((!HasTexture(b), b.Depth, b.InstanceId)));
        if (!FirstClearsWindow())
        {
            Graphics.Gpu.UseTarget(0, new PixelArea(0, 0, Host.Window.Width, Host.Window.Height));
            Graphics.Gpu.Clear(Color.Black, true);
        }
        foreach (var camera in s_order)
        {
            if (!camera.IsOn) continue;                     // a callback disabled it
            try
            {
                Draw(camera);
            }
            catch (Exception e)
            {
                camera.LogFailure("Draw", e);
            }
        }
    }

    /// <summary>
    /// Spares a second clearing of the window. Only the first camera without a texture counts, and
    /// it must clear colour over the whole window, without letterbox bars. With no such camera the
    /// answer is false, so the window still turns black.
    /// </summary>
    static bool FirstClearsWindow()
    {
        foreach (var camera in s_order)
        {
            if (HasTexture(camera)) continue;
            return camera.Clear == ClearMode.Color && camera.Viewport == new Rect(0, 0, 1, 1)
                && Screen.Area == new Rect(0, 0, Host.Window.Width, Host.Window.Height);
        }
        return false;
    }

    static bool HasTexture(Camera camera) => camera.Target.IsAlive();

    static void Draw(Camera camera)
    {
        var target = camera.Target.IsAlive() ? camera.Target.Target : 0;
        var picture = target != 0 ? new Rect(0, 0, camera.Target!.Width, camera.Target.Height) : Screen.Area;
        // Clamps the viewport to the target: on a texture 200 wide, one from 0.5 to 1.5 covers
        // pixels 100 to 200. One that lies wholly outside gets no positive size and is skipped
        // below.
        var min = picture.Min + Vector2.Max(camera.Viewport.Min, Vector2.Zero) * picture.Size;
        var max = picture.Min + Vector2.Min(camera.Viewport.Max, Vector2.One) * picture.Size;
        var area = new PixelArea((int)MathF.Round(min.X), (int)MathF.Round(min.Y), (int)MathF.Round(max.X - min.X), (int)MathF.Round(max.Y - min.Y));
        if (area.Width <= 0 || area.Height <= 0) return;
        Graphics.DrawnInto = target != 0 ? camera.Target : null;
        // Only the first camera to reach a texture in a pass clears it; later ones add to its
        // picture.
        if (target != 0 && camera.Target!.LastPass != s_pass)
        {
            camera.Target.LastPass = s_pass;
            Graphics.Gpu.UseTarget(target, new PixelArea(0, 0, camera.Target.Width, camera.Target.Height));
            Graphics.Gpu.Clear(Color.Clear, true);
        }
        camera.Draw(target, area, false);
        for (var i = 0; i < camera.Overlays.Count; i++)     // callbacks may change the list
            if (camera.Overlays[i] is { IsDestroyed: false, IsOn: true, IsOverlay: true } overlay) overlay.Draw(target, area, true);
    }
}
