using Client.Common.Containers;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>
/// Puts sprites of atlas resources on images and sprite renderers. Each target holds one reference to its atlas; its latest request wins.
/// </summary>
sealed class TextureMgr : ServerSingleton<TextureMgr>
{
    sealed class ImageInfo
    {
        public string atlasName = "", spriteName = "";
        public Action? callBack;
        public Resource? curRes;
    }

    readonly Dictionary<Component, ImageInfo> _targets = new(ReferenceEqualityComparer.Instance);

    /// <summary>
    /// The callback runs just before the sprite is set. If the atlas can't be loaded, the image is left without a sprite.
    /// </summary>
    public void LoadSprite(Image image, string atlasName, string spriteName, Action? callback = null) =>
        Request(image, atlasName, spriteName, callback);

    public void LoadSprite(SpriteRenderer renderer, string atlasName, string spriteName, Action? callback = null) =>
        Request(renderer, atlasName, spriteName, callback);

    /// <summary>
    /// Shows a row of the texture table on an image or a sprite renderer. Without that row, it returns false and changes nothing.
    /// </summary>
    public bool LoadSprite(Component target, int textureId, Action? callback = null)
    {
        if (CsvMgr.Instance.GetCsv<CsvTextureCfg>(eAllCSV.eAC_CsvTextureCfg)?.GetData(textureId) is not { } row) return false;
        Request(target, row.AtlasName, row.SpriteName, callback);
        return true;
    }

    /// <summary>Clears a sprite that was set here, and releases its atlas.</summary>
    public void UnloadSprite(Component target)
    {
        if (!_targets.Remove(target, out var entry)) return;
        Show(target, null);
        ResourceFactory.Instance.UnLoadResource(entry.curRes);
    }

    /// <summary>Releases the atlases of targets that were destroyed without UnloadSprite.</summary>
    public void ReleaseDestroyedTargets()
    {
        foreach (var target in _targets.Keys)
            if (target == null) UnloadSprite(target!);
    }

    public override void Destroy()
    {
        foreach (var entry in _targets.Values) ResourceFactory.Instance.UnLoadResource(entry.curRes);
        _targets.Clear();
    }

    void Request(Component target, string atlasName, string spriteName, Action? callback)
    {
        var entry = _targets.GetOrCreate(target);
        entry.atlasName = atlasName;
        entry.spriteName = spriteName;
        entry.callBack = callback;
        ResourceFactory.Instance.LoadResource(atlasName, atlas => OnSpriteLoad(target, atlas, atlasName, spriteName));
    }

    void OnSpriteLoad(Component target, Resource? atlas, string atlasName, string spriteName)
    {
        if (target == null || !_targets.TryGetValue(target, out var entry)
            || (entry.atlasName, entry.spriteName) != (atlasName, spriteName))
        {
            ResourceFactory.Instance.UnLoadResource(atlas);
            return;
        }
        ResourceFactory.Instance.UnLoadResource(entry.curRes);
        entry.curRes = atlas;
        entry.callBack?.Invoke();

        // The callback may have cleared the target.
        if (_targets.GetValueOrDefault(target) == entry) Show(target, (atlas as TextureResource)?.GetTexture(spriteName));
    }

    static void Show(Component target, Sprite? sprite)
    {
        if (target == null) return;
        if (target is Image image) image.Sprite = sprite;
        else ((SpriteRenderer)target).Sprite = sprite;
    }
}
