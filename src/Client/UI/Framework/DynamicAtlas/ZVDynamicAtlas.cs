using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace DynamicAtlas;

/// <summary>
/// Copies small sprites that each have a texture of their own into one texture, on the GPU, so that they draw in one batch.
/// When it gets full, it evicts the sprites that no active object shows, and may overwrite their pixels. Main thread only.
/// </summary>
sealed class ZVDynamicAtlas
{
    public const int AtlasSize = 2048;
    public const int AtlasPadding = 1;
    public const PixelFormat AtlasFormat = PixelFormat.Rgba8;
    const float pixelsPerUnit = 100;

    /// <summary>A texture with this many pixels or more isn't packed.</summary>
    const int packTextureSizeLimit = 512 * 512;

    // Eviction begins when the atlas is fuller than MaxFillRate, and ends between the two target rates.
    const float MaxFillRate = 0.7f, MinTargetFillRate = 0.3f, MaxTargetFillRate = 0.5f;

    /// <summary>Eviction makes this much more room than the new texture needs.</summary>
    const float LeaveForItemFillRateRatio = 1.2f;

    static ZVDynamicAtlas? _instance;

    /// <summary>Called after each AddSprite that wasn't ignored.</summary>
    public Action? OnProcessCompleted;

    readonly Dictionary<string, CacheItem> cacheSpriteDict = [];

    /// <summary>The packed entries, oldest first.</summary>
    readonly List<CacheItem> atlasItemList = [];

    readonly RectanglePacker lastPacker = new(AtlasSize, AtlasSize, AtlasPadding);
    Texture? lastAtlas;

    public static ZVDynamicAtlas Instance => _instance ??= new ZVDynamicAtlas();

    /// <summary>The one texture of all packed sprites.</summary>
    public Texture Atlas
    {
        get
        {
            if (lastAtlas == null) lastAtlas = MakeAtlas();
            return lastAtlas;
        }
    }

    public float FillRate => lastPacker.GetFillRate();

    /// <summary>Every GPU that the client runs on can copy between textures.</summary>
    public static bool SupportDynamicAtlas() => true;

    /// <summary>
    /// Packs the sprite's whole texture at once. One that is too large is cached as it is; one that finds no room is dropped.
    /// </summary>
    public void AddSprite(string key, Sprite? sprite)
    {
        if (sprite == null || sprite.Texture is not { Format: AtlasFormat } texture) return;
        if (texture is { Width: < AtlasSize, Height: < AtlasSize } && texture.Width * texture.Height < packTextureSizeLimit)
            UpdateAtlas(key, texture);
        else cacheSpriteDict.TryAdd(key, new CacheItem(key, sprite, null));
        OnProcessCompleted?.Invoke();
    }

    /// <summary>While the object that is named here is active, the sprite isn't evicted.</summary>
    public Sprite? GetSprite(string key, Transform? trans)
    {
        if (!cacheSpriteDict.TryGetValue(key, out var item)) return null;
        if (trans != null) (item.transSet ??= []).Add(trans);
        return item.sprite;
    }

    /// <summary>Destroys all cached sprites, also those that were cached as they came. The texture stays.</summary>
    public void Dispose()
    {
        foreach (var item in cacheSpriteDict.Values) item.sprite.Destroy();
        cacheSpriteDict.Clear();
        atlasItemList.Clear();
        lastPacker.Reset(AtlasSize, AtlasSize, AtlasPadding);
    }

    public void Destroy() => Dispose();

    static Texture MakeAtlas()
    {
        var atlas = new Texture(AtlasSize, AtlasSize, AtlasFormat) { Name = "dynamic atlas" };
        _ = atlas.Data;             // a new texture on the GPU may hold anything, and filtering reads the padding
        atlas.Upload(forget: true);
        return atlas;
    }

    void UpdateAtlas(string key, Texture texture)
    {
        if (FillRate > MaxFillRate) Evict(texture);
        var count = lastPacker.RectangleCount;
        lastPacker.InsertRectangle(texture.Width, texture.Height, 0);
        if (lastPacker.PackRectangles() == count) return;

        var rect = lastPacker.GetRectangle(count);
        Atlas.CopyFrom(texture, new PixelArea(0, 0, rect.width, rect.height), rect.x, rect.y);
        if (cacheSpriteDict.TryGetValue(key, out var old))
        {
            atlasItemList.Remove(old);
            Release(old);
            old.sprite.Destroy();
        }
        var sprite = new Sprite(Atlas, new Rect(rect.x, rect.y, rect.width, rect.height), Vector2.Zero, pixelsPerUnit) { Name = key };
        var item = new CacheItem(key, sprite, rect);
        cacheSpriteDict[key] = item;
        atlasItemList.Add(item);
    }

    void Evict(Texture incoming)
    {
        var needed = (float)(incoming.Width * incoming.Height) / (AtlasSize * AtlasSize) * LeaveForItemFillRateRatio;
        var target = Math.Clamp(FillRate - needed, MinTargetFillRate, MaxTargetFillRate);
        var kept = 0;
        for (var i = 0; i < atlasItemList.Count; i++)
        {
            var item = atlasItemList[i];
            if (FillRate <= target || item.HasUsingTrans()) atlasItemList[kept++] = item;
            else Release(item);
        }
        atlasItemList.RemoveRange(kept, atlasItemList.Count - kept);
    }

    void Release(CacheItem item)
    {
        cacheSpriteDict.Remove(item.name);
        if (item.rect is not null) lastPacker.ReturnArea(item.rect);
    }

    /// <param name="rect">Null if the sprite wasn't packed.</param>
    sealed record CacheItem(string name, Sprite sprite, IntegerRectangle? rect)
    {
        public HashSet<Transform>? transSet;

        public bool HasUsingTrans() => transSet?.Any(static trans => trans != null && trans.SceneObject.ActiveInHierarchy) == true;
    }
}
