/*
 * Builds a small scene for one hero and shows it through a render texture in a UI image, or
 * straight on the screen if there is no image. The constructor starts two loads, and both load
 * callbacks and Show end in ShowHero, which passes only when the last of the three has come.
 * HeroPhotoMgr creates the photos, shows the next when the former has gone, and updates the
 * current one's view and picture size in its Update. DestroyPhoto leads to Finish, which releases
 * everything and then runs the callback.
 */
using System.Numerics;
using Engine;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>
/// One set of the showcase: a hero's model before a background that has its own camera. It shows once both
/// have loaded and Show has been called.
/// </summary>
sealed class EntityPhoto
{
    const int SetSpacing = 100, Orthographic = 2, Samples = 4;
    /// <summary>
    /// The model is loaded onto the dynamic layer, so the mask must keep that bit or the hero
    /// vanishes from the picture.
    /// </summary>
    const int CameraLayers = 1 << (int)eEntityLayer.eEL_Dynamic | 1 << (int)eEntityLayer.eEL_Default;

    static readonly int[] s_entrySounds = [400072, 400073];
    static readonly ValueId s_clip = "_Clip";

    /// <summary>The x of the next set. Each has a place of its own, so that no camera sees two.</summary>
    static int m_photoPos = SetSpacing;

    readonly HeroShowCsvData m_data;
    readonly SceneObject m_photoObject;
    readonly List<Renderer> m_Renders = [];
    RawImage? m_photoImage;
    Camera? m_photoCam;
    RenderTexture? _picture;
    int m_ModelHandleId, m_BGHandleId;
    bool isDestoryed, canShow;
    Tween dissolveTweener;
    Action? OnDestoryFinish;

    public EntityPhoto(RawImage? image, HeroShowCsvData data)
    {
        m_data = data;
        if (image != null)
        {
            // Anchors at the parent's corners and a zero size delta stretch the image over its
            // whole parent. PictureSize later measures that rectangle.
            m_photoImage = image;
            var rect = (RectTransform)image.Transform;
            rect.AnchorMin = Vector2.Zero;
            rect.AnchorMax = Vector2.One;
            rect.AnchoredPosition = Vector2.Zero;
            rect.SizeDelta = Vector2.Zero;
        }
        m_photoObject = new SceneObject("photo_" + data.ResId);
        // The first set stands at x 100, the second at 200. The counter isn't turned back when a
        // photo goes, so places aren't reused.
        m_photoObject.Transform.Position = new Vector3(m_photoPos, 0, 0);
        m_photoPos += SetSpacing;
        var model = new EntityBaseInfo { m_resID = data.ResId, m_ilayer = (int)eEntityLayer.eEL_Dynamic };
        // The handles are kept so that Finish can remove both entities even while they are still
        // loading.
        m_ModelHandleId = EntityMgr.Instance.CreateEntity(eEntityType.eBoneEntity, model, OnModelLoaded);
        m_BGHandleId = EntityMgr.Instance.CreateEntity(eEntityType.eNone, new EntityBaseInfo { m_resID = data.BG_ResId },
            OnBackgroundLoaded);
        // Registers the photo so that DestroyPhotos reaches it, even when it is neither current
        // nor next. Finish takes it out again.
        HeroPhotoMgr.Instance.Add(this);
    }

    /// <summary>Null until the model has loaded.</summary>
    public NewEntity? m_boneEnt { get; private set; }

    bool isLoadModel => m_boneEnt != null;
    bool isLoadScene => m_photoCam != null;

    public void Show()
    {
        canShow = true;
        ShowHero();
    }

    public void ShowHero()
    {
        // DestroyPhoto clears canShow, so a background that loads during the exit dissolve can't
        // bring the hero back.
        if (!canShow || !isLoadModel || !isLoadScene) return;
        if (m_photoImage != null)
        {
            // The picture is set only now because photos can share one image, which may still show
            // the former hero until then.
            m_photoImage.Texture = _picture;
            m_photoImage.SceneObject.Active = true;
        }
        m_photoCam!.Enabled = true;
        m_boneEnt!.m_object!.GetBelow<Animator>()?.Play(m_data.EnterAnimaton);
        Dissolve(1, 0, m_data.EnterTime);
    }

    /// <summary>An offset of 1 is a whole turn.</summary>
    public void RotateBoneEntity(float offsetX) =>
        m_boneEnt?.SetRot(Maths.FromEuler(m_boneEnt.GetRotate() + new Vector3(0, offsetX * 360, 0)));

    /// <summary>Places the camera between the near view, at 0, and the far one, at 1.</summary>
    public void SetViewInfoValue(float value)
    {
        if (m_photoCam == null) return;
        // With a near z of 2 and a far z of 6, the value 0.25 gives 3.
        m_photoCam.Transform.LocalPosition = Vector3.Lerp(m_data.CamNearPos, m_data.CamFarPos, value);
        m_photoCam.Transform.LocalEuler = Vector3.Lerp(m_data.CamNearRotation, m_data.CamFarRotation, value);
    }

    /// <summary>Has the picture drawn as finely as the window shows it, which the player may have resized.</summary>
    public void FitPicture()
    {
        if (m_photoCam == null || m_photoImage == null || _picture == null) return;
        var (width, height) = PictureSize(m_photoImage);
        if (_picture.Width == width && _picture.Height == height) return;
        var former = _picture;
        _picture = new RenderTexture(width, height, samples: Samples);
        m_photoCam.Target = _picture;
        // An image that doesn't show this photo's picture yet is left alone; ShowHero will give it
        // the new one. The former texture goes last, when neither camera nor image uses it.
        if (m_photoImage.Texture == former) m_photoImage.Texture = _picture;
        former.Destroy();
    }

    public void SetDissolveValue(float value)
    {
        // At 0 the model is whole and at 1 it is dissolved. Before the model has loaded the list
        // is empty, so the call does nothing.
        foreach (var renderer in m_Renders)
            for (var slot = 0; renderer != null && slot < renderer.MaterialCount; slot++)
                renderer.MaterialAt(slot)!.Values.SetFloat(s_clip, value);
    }

    public void DestroyPhoto(Action? callBack, bool immediately)
    {
        // A later call replaces the callback. When DestroyPhotos passes null during an exit
        // dissolve, the manager's OnPhotoDestoryed no longer runs for this photo.
        OnDestoryFinish = callBack;
        canShow = false;
        if (immediately || !isLoadModel) Finish();
        else Dissolve(0, 1, m_data.ExitTime).OnComplete(Finish);
    }

    Tween Dissolve(float from, float to, float seconds)
    {
        // Entry and exit share one tween, so a hero sent away while still appearing isn't driven
        // both ways at once.
        dissolveTweener.Kill();
        dissolveTweener = Tween.Feed(from, to, seconds, SetDissolveValue);
        return dissolveTweener;
    }

    void OnModelLoaded(NewEntity model)
    {
        // After a failed load m_boneEnt stays null, so the set never shows and DestroyPhoto
        // finishes without a dissolve.
        if (isDestoryed || !model.IsInited()) return;
        m_boneEnt = model;
        model.SetParent(m_photoObject.Transform);
        model.SetLocalPos(m_data.ResPosition);
        model.SetDirection(m_data.ResRotation);
        model.SetScale(m_data.ResScale);
        model.m_object!.GetAllBelow(m_Renders);
        // Needs the renderers gathered just above. It keeps the model hidden until ShowHero
        // dissolves it in.
        SetDissolveValue(1);
        ShowHero();
        foreach (var sound in s_entrySounds) SoundMgr.Instance.PlaySound(sound, null);
    }

    void OnBackgroundLoaded(NewEntity background)
    {
        if (isDestoryed) return;
        background.SetParent(m_photoObject.Transform);
        if (background.m_transform?.Find("Camera")?.Get<Camera>() is not { } camera)
        {
            Log.Error("fight",
                $"The showcase of hero {m_data.Index} can't show: its background {m_data.BG_ResId} needs a child \"Camera\" with a camera");
            return;
        }
        camera.CullingMask = CameraLayers;
        camera.Depth = -1;
        camera.Clear = ClearMode.Color;
        camera.Background = default;
        camera.Enabled = false;
        camera.Far = m_data.CamFarPlane;
        camera.FieldOfView = m_data.CamFOV;
        camera.Orthographic = m_data.CamProjection == Orthographic;
        // This pose holds only until the photo is current; from then on HeroPhotoMgr.Update sets
        // the pose through SetViewInfoValue.
        camera.Transform.LocalPosition = m_data.CamPos;
        camera.Transform.LocalEuler = m_data.CamRotation;

        // The UI camera joins only a camera that draws to the screen; otherwise the picture would contain the UI that shows it.
        if (m_photoImage != null)
        {
            var (width, height) = PictureSize(m_photoImage);
            _picture = new RenderTexture(width, height, samples: Samples);
            camera.Target = _picture;
        }
        else CameraMgr.Instance.AddUIOverlyCameraToCamera(camera);
        // Set after the picture exists, since a camera here is what isLoadScene takes as ready.
        m_photoCam = camera;
        ShowHero();
    }

    static (int Width, int Height) PictureSize(RawImage image)
    {
        // Turns canvas units into drawn pixels: 400.5 units at 1.5 pixels each give 600.75, cut to
        // 600. The minimum of 1 keeps a collapsed image from asking for an empty texture.
        var size = ((RectTransform)image.Transform).Rect.Size * (Canvas.Above(image.Transform)?.DrawnPixelsPerUnit ?? 1);
        return (Math.Max((int)size.X, 1), Math.Max((int)size.Y, 1));
    }

    void Finish()
    {
        // Lets the clean-up and its callback run only once. The flag also turns away loads that
        // end later.
        if (isDestoryed) return;
        isDestoryed = true;
        dissolveTweener.Kill();
        SetDissolveValue(0);            // the model's next user must not get it dissolved
        if (m_photoImage != null)
        {
            m_photoImage.Texture = null;
            m_photoImage.SceneObject.Active = false;
        }
        if (m_photoCam != null)
        {
            m_photoCam.Target = null;
            m_photoCam.Enabled = false;
        }
        _picture?.Destroy();
        EntityMgr.Instance.RemoveEntity(m_ModelHandleId, bCache: true);
        EntityMgr.Instance.RemoveEntity(m_BGHandleId, bCache: false);
        m_photoObject.Destroy();
        m_photoImage = null;
        m_photoCam = null;
        _picture = null;
        m_boneEnt = null;
        m_ModelHandleId = 0;
        m_BGHandleId = 0;
        HeroPhotoMgr.Instance.Remove(this);
        // Must stay last: the callback may show the next photo in the same image, and clearing the
        // image after that would wipe its picture.
        OnDestoryFinish?.Invoke();
    }
}
