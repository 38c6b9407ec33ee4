using Engine.Tweens;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>The hero showcase. It keeps the photo that is shown, and at most one that waits for it to dissolve.</summary>
sealed class HeroPhotoMgr : ServerSingleton<HeroPhotoMgr>
{
    /// <summary>The image in which new photos show. Without one they fill the screen.</summary>
    public RawImage? rawImage;

    internal readonly List<EntityPhoto> m_listPohot = [];
    internal EntityPhoto? curPhoto, nextPhoto;

    Tween viewTweener;
    bool isNearView;
    float camTurnDuration = 1;

    /// <summary>1 is the far view and 0 the near one.</summary>
    float cameraDisValue = 1;

    /// <summary>The row of the showcase table for a hero; null if it has none.</summary>
    public static HeroShowCsvData? GetShowData(int heroId) =>
        CsvMgr.Instance.GetCsv<CsvHeroShowCfg>(eAllCSV.eAC_CsvHeroShowCfg).GetData(heroId);

    public override void Init()
    {
        isNearView = false;
        cameraDisValue = 1;
    }

    public override void Update(float fTime, float fDTime)
    {
        curPhoto?.SetViewInfoValue(cameraDisValue);
        curPhoto?.FitPicture();
    }

    public override void Destroy() => ResetData();

    public void SetRawImage(RawImage? image) => rawImage = image;

    public void ShowPhoto(HeroShowCsvData data)
    {
        camTurnDuration = data.CamTurnDuration;
        if (nextPhoto != null) DestroyPhotos();
        nextPhoto = new EntityPhoto(rawImage, data);
        if (curPhoto != null) curPhoto.DestroyPhoto(OnPhotoDestoryed, immediately: false);
        else OnPhotoDestoryed();
    }

    public void ResetData()
    {
        DestroyPhotos();
        rawImage = null;
    }

    /// <summary>An offset of 1 is a whole turn.</summary>
    public void RotatePhoto(float offsetX) => curPhoto?.RotateBoneEntity(offsetX);

    /// <summary>Glides to the other of the two views, unless the camera is gliding already.</summary>
    public void ChangePhotoView()
    {
        if (viewTweener.IsActive) return;
        var from = isNearView ? 0f : 1f;
        viewTweener = Tween.Feed(from, 1 - from, camTurnDuration, SetCameraDisValue).OnComplete(() => isNearView = !isNearView);
    }

    public void SetCameraDisValue(float value) => cameraDisValue = value;

    internal void Add(EntityPhoto photo) => m_listPohot.Add(photo);

    internal void Remove(EntityPhoto photo) => m_listPohot.Remove(photo);

    void OnPhotoDestoryed()
    {
        curPhoto = nextPhoto;
        nextPhoto = null;
        curPhoto?.Show();
    }

    void DestroyPhotos()
    {
        curPhoto = null;
        nextPhoto = null;
        foreach (var photo in m_listPohot.ToArray()) photo.DestroyPhoto(null, immediately: true);
    }
}
