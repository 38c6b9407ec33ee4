using System.Numerics;
using Engine.Devices;
using Engine.Drawing.Pipeline;
using Engine.Drawing.Skinning;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Drawing.Painting;

/// <summary>
/// The frame step in which cameras draw, ordered by depth. Cameras with a render texture come first, so that no stale texture is shown.
/// Every target starts the frame empty, whatever its cameras clear.
/// </summary>
static class CameraPass
{
    /// <summary>The seconds that shaders count as one stretch, because their numbers can't tell apart the frames of a whole week.</summary>
    const double TimeStretch = 1024;

    static readonly List<Camera> s_order = [];
    static readonly CameraStack s_stack = new(), s_alone = new();
    static int s_pass;
    static bool s_isDrawingAlone;

    public static void Run()
    {
        DrawList.All.Refresh();             // releases destroyed drawables even if no camera draws
        if (Host.Window.Minimised || Graphics.SkipsDrawing) return;
        var time = Clock.Time - Clock.SceneStart;
        Globals.Values.SetVector("_Time", new Vector4((float)time, (float)(time % TimeStretch), (float)Math.Floor(time / TimeStretch), 0));
        Graphics.DeleteAbandoned();
        RenderTexture.TrimPool();
        BoneTexture.NextFrame();
        Graphics.Counts = default;
        s_pass++;
        s_order.Clear();
        for (var i = 0; i < Camera.All.Count; i++)          // foreach over an interface would allocate
            if (!Camera.All[i].IsOverlay) s_order.Add(Camera.All[i]);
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
                s_stack.Draw(camera, s_pass);
            }
            catch (Exception e)
            {
                camera.LogFailure("Draw", e);
            }
        }
    }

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

    public static void DrawAlone(Camera camera)
    {
        if (s_isDrawingAlone) return;
        s_isDrawingAlone = true;
        try
        {
            s_alone.DrawAlone(camera);
        }
        finally
        {
            s_isDrawingAlone = false;
        }
    }
}
