using System.Numerics;
using Engine.Devices;
using Engine.Drawing.Painting;
using Engine.Objects;

namespace Engine.Drawing.Pipeline;

/// <summary>
/// Draws a base camera and its overlays into one picture. If the pipeline asks for multisampling or a smaller size, the cameras before the
/// UI camera draw off screen, and their result is copied to the window. So the UI always draws at the window's size and without samples.
/// </summary>
sealed class CameraStack
{
    /// <summary>A resolution limit that would keep more than this share of the width saves less than the extra copy costs.</summary>
    const float GreatestScale = 0.9f;

    static readonly ValueId s_opaqueTexture = "_CameraOpaqueTexture", s_depthTexture = "_CameraDepthTexture";

    readonly CameraPicture _picture = new();

    /// <summary>The base camera's overlays as they were when it began to draw. Callbacks may add, remove and sort them meanwhile.</summary>
    readonly List<Camera> _overlays = [];

    /// <param name="pass">The number of this run of the camera pass. A texture is cleared when the first
    /// camera of a run draws into it.</param>
    public void Draw(Camera camera, int pass)
    {
        var texture = camera.Target.OrNull();
        var area = AreaOf(camera, texture);
        if (area.Width <= 0 || area.Height <= 0) return;
        if (texture is not null && texture.LastPass != pass)
        {
            texture.LastPass = pass;
            Graphics.Gpu.UseTarget(texture.Target, texture.Area);
            Graphics.Gpu.Clear(Color.Clear, true);
        }
        var offScreen = texture is null ? RentOffScreen(camera, area) : null;
        try
        {
            _overlays.AddRange(camera.Overlays);
            _picture.MoveTo(offScreen ?? texture, offScreen?.Area ?? area);
            DrawCamera(camera, isBase: true);
            var next = DrawOverlays(camera, 0, stopAtUI: true);
            _picture.DropSamples();
            _picture.Camera = camera;
            if (!camera.DrawsUI && camera.Renderer == null) RunFeatures(PassEvent.AfterTransparents, perCamera: false, perStack: true);
            if (offScreen is not null)
            {
                _picture.MoveTo(null, area);
                _picture.Blit(offScreen);
                Graphics.Gpu.Clear(null, true);
            }
            DrawOverlays(camera, next, stopAtUI: false);
        }
        finally
        {
            _overlays.Clear();
            offScreen?.Return();
            _picture.MoveTo(null, default);
            _picture.Camera = null!;
        }
    }

    /// <summary>Draws one camera without its overlays, straight into its texture or the window.</summary>
    public void DrawAlone(Camera camera)
    {
        var texture = camera.Target.OrNull();
        _picture.MoveTo(texture, AreaOf(camera, texture));
        if (_picture.Width > 0 && _picture.Height > 0) DrawCamera(camera, isBase: !camera.IsOverlay);
        _picture.DropSamples();
    }

    static PixelArea AreaOf(Camera camera, RenderTexture? texture)
    {
        var whole = texture is null ? Screen.Area : new Rect(0, 0, texture.Width, texture.Height);
        var min = whole.Min + Vector2.Max(camera.Viewport.Min, Vector2.Zero) * whole.Size;
        var max = whole.Min + Vector2.Min(camera.Viewport.Max, Vector2.One) * whole.Size;
        var corner = Vector2.Round(min);
        var size = Vector2.Round(max - min);
        return new PixelArea((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
    }

    /// <summary>Null if the stack draws straight into the window. A camera that keeps the earlier picture always does.</summary>
    static RenderTexture? RentOffScreen(Camera camera, in PixelArea area)
    {
        if (camera.DrawsUI || camera.Clear != ClearMode.Color) return null;
        var settings = Graphics.Pipeline;
        var scale = 1f;
        if (settings.UseMaxResolution && settings.MaxWidth > 0) scale = MathF.Min(scale, settings.MaxWidth / Screen.Area.Width);
        if (settings.UseMaxResolution && settings.MaxHeight > 0) scale = MathF.Min(scale, settings.MaxHeight / Screen.Area.Height);
        if (scale > GreatestScale) scale = 1;
        if (scale == 1 && settings.Samples <= 1) return null;
        var width = Math.Max(1, (int)MathF.Round(area.Width * scale));
        var height = Math.Max(1, (int)MathF.Round(area.Height * scale));
        return RenderTexture.Rent(width, height, 24, samples: settings.Samples);
    }

    /// <summary>Returns the index of the first overlay that it didn't draw.</summary>
    int DrawOverlays(Camera camera, int first, bool stopAtUI)
    {
        var index = first;
        for (; index < _overlays.Count; index++)
        {
            if (_overlays[index] is not { IsDestroyed: false, IsOn: true, IsOverlay: true } overlay || !camera.Overlays.Contains(overlay))
                continue;
            if (stopAtUI && overlay.DrawsUI) break;
            DrawCamera(overlay, isBase: false);
        }
        return index;
    }

    void DrawCamera(Camera camera, bool isBase)
    {
        camera.RaiseDrawing();
        if (camera.IsDestroyed) return;             // by a listener
        _picture.Camera = camera;
        try
        {
            DrawList.Build(camera);
            _picture.Use();
            Graphics.Gpu.Clear(camera.Clear == ClearMode.Color && isBase ? camera.Background : null, camera.Clear != ClearMode.Nothing);
            if (camera.Renderer is { } renderer) renderer.Render(_picture);
            else DrawWithFeatures(isBase && !camera.DrawsUI);
        }
        finally
        {
            DrawList.Painter.Clear();
        }
        if (camera.IsDestroyed) return;             // by a feature's callback
        var components = camera.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IImageEffect effect and Behaviour { IsOn: true }) effect.OnRenderImage(_picture);
        camera.RaiseDrawn();
    }

    void DrawWithFeatures(bool isSceneBase)
    {
        var painter = DrawList.Painter;
        var everything = new DrawFilter(null, QueueRange.All);
        var split = painter.OpaqueEnd;
        painter.Draw(everything, ..split);
        RunFeatures(PassEvent.BeforeTransparents, perCamera: true, perStack: isSceneBase);
        var opaque = isSceneBase && Graphics.Pipeline.OpaqueTexture ? Publish(s_opaqueTexture, _picture.RentCopy()) : null;
        var depth = isSceneBase && Graphics.Pipeline.DepthTexture ? Publish(s_depthTexture, _picture.RentDepth()) : null;
        _picture.Use();
        painter.Draw(everything, split..);
        RunFeatures(PassEvent.AfterTransparents, perCamera: true, perStack: false);
        Withdraw(s_opaqueTexture, opaque);
        Withdraw(s_depthTexture, depth);
    }

    static RenderTexture Publish(ValueId name, RenderTexture texture)
    {
        Globals.Values.SetTexture(name, texture);
        return texture;
    }

    static void Withdraw(ValueId name, RenderTexture? texture)
    {
        if (texture is null) return;
        Globals.Values.Remove(name);
        texture.Return();
    }

    void RunFeatures(PassEvent moment, bool perCamera, bool perStack)
    {
        var features = Graphics.Pipeline.Features;
        for (var i = 0; i < features.Count && !_picture.Camera.IsDestroyed; i++)
        {
            var feature = features[i];
            if (!feature.Active || feature.Event != moment || !(feature.OncePerStack ? perStack : perCamera)) continue;
            try
            {
                if (feature.IsWantedBy(_picture.Camera)) feature.Execute(_picture);
            }
            catch (Exception e)
            {
                _picture.Camera.LogFailure(feature.GetType().Name, e);
            }
        }
    }
}
