using System.Diagnostics.CodeAnalysis;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Framework.Models;
using Client.UI.Widgets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// Models, scenes and particles inside windows.
static partial class ZVUINew
{
    /// <summary>Draws the model into a texture, and returns the object that shows it.</summary>
    public static Transform? RenderModelToImage(Transform? model_trans) => ShowModel(model_trans, null);

    /// <summary>The same, with the picture stretched between two markers.</summary>
    public static Transform? RenderModelToImage(Transform? model_trans, Transform? top_left, Transform? bottom_right)
    {
        var picture = ShowModel(model_trans, null);
        if (picture != null && top_left != null && bottom_right != null) AdjustTextureByPoint(picture, top_left, bottom_right);
        return picture;
    }

    /// <summary>The same into an existing raw image. Returns image_trans.</summary>
    public static Transform? RenderModelToImage(Transform? model_trans, Transform? image_trans) =>
        ShowModel(model_trans, image_trans) != null ? GetTrans(image_trans) : null;

    public static RenderTexture LoadModelRenderTexture(string name) => new(2048, 2048, depthBits: 16) { Name = "Render" + name };

    /// <summary>
    /// Unlike SetLayer, it skips inactive children and calls no hook. Each child's own flag decides, so a model can be
    /// set up on a tab that isn't shown yet.
    /// </summary>
    public static void ChangeLayer(SceneObject obj, int targetLayer, bool recursive)
    {
        obj.Layer = targetLayer;
        if (recursive) ZVUIUtils.SetLayer(obj, targetLayer);
    }

    /// <summary>Lets drags on collider_trans turn the target.</summary>
    public static void SetCanRotate(Transform? collider_trans, Transform? target)
    {
        if (FindOrAdd<ModelController>(collider_trans) is not { } controller) return;
        controller.SetModel(target, addCamera: false, null);
        controller.SetClickZoom(collider_trans as RectTransform);
    }

    /// <summary>Shows a camera, by default the first one below modelRoot, in an image that covers the screen.</summary>
    public static void RenderSceneToImage(Transform? modelRoot, Transform? renderTrans, Camera? camera = null)
    {
        if (camera == null) camera = GetTrans(modelRoot)?.SceneObject.GetBelow<Camera>(activeOnly: false);
        if (IsThereOrLog(camera, nameof(camera)) && IsThereOrLog(renderTrans, nameof(renderTrans))
            && IsThereOrLog(modelRoot, nameof(modelRoot)))
            FindOrAdd<ZVUISceneToImage>(modelRoot)!.RenderSceneToImage(camera, renderTrans);
    }

    /// <summary>Shows one layer in an image that covers the screen, and returns the camera that draws it.</summary>
    public static Camera? RenderSceneToImageAtLayer(Transform? cameraParent, Transform? renderTrans, int layer, bool orthographic) =>
        IsThereOrLog(cameraParent, nameof(cameraParent)) && IsThereOrLog(renderTrans, nameof(renderTrans))
            ? FindOrAdd<ZVUISceneToImage>(renderTrans)!.RenderToImageAtLayer(cameraParent, renderTrans, layer, orthographic)
            : null;

    /// <summary>Draws the particles at and below the target as part of the canvas. Returns the target.</summary>
    public static Transform? RenderParticleAsUI(Transform? trans, string? path = null)
    {
        const string holderName = "ParticlesAsUI";
        if (GetTransOrLog(trans, path) is not { } target) return null;
        if (target.Get<Graphic>() is not (null or ParticleGraphic))
        {
            Debuger.LogError(
                $"RenderParticleAsUI: '{target.Name}' has another graphic already. Put the particles on an object of their own");
            return target;
        }

        // A graphic needs a rectangle, which an effect usually isn't.
        var holder = target as RectTransform ?? target.Find(holderName) ?? RectTransform.Create(holderName, target);
        holder.SceneObject.Layer = target.SceneObject.Layer;
        var graphic = holder.SceneObject.GetOrAdd<ParticleGraphic>();
        graphic.Source = target;
        graphic.Scale = 1;
        graphic.RefreshParticles();
        return target;
    }

    static Transform? ShowModel(Transform? model, Transform? image)
    {
        if (model == null) Debuger.LogError("[RenderModelToImage] Error: model_trans is Null");
        else if (image != null && image.Get<RawImage>() == null)
            Debuger.LogError("[RenderModelToImage] Error: texture is null lack rawImage");
        else
        {
            var view = model.SceneObject.GetOrAdd<ModelRenderController>();
            if (image != null) view.textureTrans = image;
            view.Init();
            view.Refresh();
            return view.textureTrans;
        }
        return null;
    }

    static bool IsThereOrLog([NotNullWhen(true)] Component? argument, string name)
    {
        if (argument == null) Debuger.LogError("RenderSceneToImage Error: cant find " + name);
        return argument != null;
    }
}
