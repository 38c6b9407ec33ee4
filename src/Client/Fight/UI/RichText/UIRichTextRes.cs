using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>Marks the object of one emoji, and holds its picture's resource until the object is destroyed.</summary>
sealed class UIRichTextRes : Behaviour
{
    /// <summary>In unscaled seconds.</summary>
    double m_destroyTime = float.MaxValue;

    Resource? _picture;

    /// <summary>The emoji's number.</summary>
    public int m_id { get; set; }

    public void SetInUse() => m_destroyTime = float.MaxValue;

    public void SetReadyToDestroy(float cacheTime) => m_destroyTime = Clock.UnscaledTime + cacheTime;

    public bool NeedDestroy() => m_destroyTime < Clock.UnscaledTime;

    /// <summary>Loads the picture, unless that has been done. The image stays off until it arrives.</summary>
    public void LoadPicture()
    {
        if (_picture is { IsDestroyed: false }) return;
        var image = Require<RawImage>();
        image.Enabled = false;
        // The layout has logged it.
        if (ResInfosResource.GetResInfoDict().GetValueOrDefault(UIRichTextMgr.GetEmojiResId(m_id)) is not { } info) return;
        _picture = ResourceFactory.Instance?.LoadResource(info, loaded =>
        {
            if (image != null && loaded?.GetAsset<Texture>() is { } texture)
            {
                image.Texture = texture;
                image.Enabled = true;
            }
        });
    }

    protected override void OnDestroy()
    {
        if (_picture is { IsDestroyed: false }) ResourceFactory.Instance?.UnLoadResource(_picture);
    }
}
