using System.Numerics;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Models;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets;

/// <summary>
/// Shows what a camera sees in a raw image that covers the canvas. The texture is rented, and goes back while the window is hidden or the
/// component disabled; camera and image are off meanwhile. The camera also rests while the image is out of sight.
/// </summary>
sealed class ZVUISceneToImage : Behaviour, IUIWindowListener
{
    RenderTexture? renderTexture;
    Camera? curCamera;
    RawImage? renderImage;
    bool _wasOutOfSight;

    /// <summary>Blends a picture whose colours are already multiplied by their alpha, so that models get no dark rim.</summary>
    public static Material? GetRenderTextureMat() => BuiltIn.Load<Material>("Materials/UI_RTRender");

    public void RenderSceneToImage(Camera camera, Transform renderTrans)
    {
        if (curCamera != camera)
        {
            camera.IsOverlay = false;
            camera.Clear = ClearMode.Color;
            camera.Background = Color.Clear;
        }
        Show(camera, renderTrans);
    }

    /// <summary>
    /// Draws one layer through the camera "ModelCamera" under cameraParent. A camera that exists already keeps its settings.
    /// </summary>
    public Camera RenderToImageAtLayer(Transform cameraParent, Transform renderTrans, int layer, bool orthographic)
    {
        const float depthOfView = 1000;
        var holder = cameraParent.Find(ModelRenderController.CameraName)?.SceneObject
            ?? new SceneObject(ModelRenderController.CameraName, cameraParent);
        if (holder.Get<Camera>() is not { } camera)
        {
            camera = holder.Add<Camera>();
            camera.Orthographic = orthographic;
            camera.Size = ZVUISettings.UiCameraOrthographicSize;
            camera.Near = 0.1f;
            camera.Far = depthOfView;
            camera.CullingMask = 1 << layer;
            camera.EventMask = 1 << layer;
            camera.Depth = 1;
            camera.Background = Color.Clear;
            if (orthographic) holder.Transform.LocalPosition = new Vector3(0, 0, -depthOfView);
        }
        Show(camera, renderTrans);
        return camera;
    }

    /// <summary>At the first opening, the picture is there already, unless the window has been hidden before.</summary>
    public void OnWindowOpen(bool isFirstOpen)
    {
        if (IsOn && (!isFirstOpen || renderTexture == null)) Resume();
    }

    public void OnWindowClose() => Release();

    protected override void Awake() => ZVUINew.RegisterUIWindowListener(Transform, this);

    protected override void OnEnable() => Resume();

    protected override void OnDisable() => Release();

    /// <summary>It enables only a camera that it has put to rest itself, so that a script can still freeze the picture.</summary>
    protected override void LateStep()
    {
        if (renderTexture == null || curCamera == null) return;
        var isOutOfSight = renderImage == null || !ZVUINew.IsOnScreen(renderImage.Transform);
        if (isOutOfSight || _wasOutOfSight) curCamera.Enabled = !isOutOfSight;
        _wasOutOfSight = isOutOfSight;
    }

    protected override void OnDestroy()
    {
        ZVUINew.UnRegisterUIWindowListener(Transform, this);
        Release();
    }

    void Resume()
    {
        if (curCamera != null && renderImage != null) Show(curCamera, renderImage.Transform);
    }

    void Show(Camera camera, Transform renderTrans)
    {
        if (curCamera != camera || renderImage != renderTrans.Get<RawImage>()) Release();
        ZVUINew.GetRectTrans(renderTrans)?.SizeDelta = ZVUINew.GetRectTransformSize(ZVUIManager.root);
        renderImage = renderTrans.Get<RawImage>();
        if (renderImage == null)
        {
            renderImage = renderTrans.SceneObject.Add<RawImage>();
            renderImage.Material = GetRenderTextureMat();
        }
        renderTexture ??= RentTexture("Render" + camera.Name);
        renderImage.Texture = renderTexture;
        renderImage.RaycastTarget = false;
        renderImage.Enabled = true;
        curCamera = camera;
        camera.Target = renderTexture;
        camera.Enabled = true;
        ZVUILayerAdapter.AdaptModelCamera(camera);

        // On an inactive object no callback would stop the camera or return the texture. OnEnable sets both up again.
        if (!IsOn) Release();
    }

    /// <summary>
    /// A texture of the canvas's aspect, and of at least the window's resolution. It has a depth buffer, or models would draw inside out.
    /// </summary>
    static RenderTexture RentTexture(string name)
    {
        var width = (double)ZVUIManager.width;
        var height = (double)ZVUIManager.height;
        var scale = Math.Max(1, Math.Max(Screen.Area.Width / width, Screen.Area.Height / height));
        var texture = RenderTexture.Rent((int)Math.Ceiling(scale * width), (int)Math.Ceiling(scale * height), depthBits: 16);
        texture.Name = name;
        return texture;
    }

    void Release()
    {
        if (renderTexture == null) return;
        if (curCamera != null)
        {
            // If the window enabled the camera while it has no target, it would draw over the screen.
            curCamera.SceneObject.GetAbove<ZVUILayerAdapter>(activeOnly: false)?.RemoveModelCamera(curCamera);
            curCamera.Enabled = false;
            curCamera.Target = null;
        }
        if (renderImage != null)
        {
            renderImage.Suspended = true;
            renderImage.Texture = null;
        }
        renderTexture.Return();
        renderTexture = null;
    }
}
