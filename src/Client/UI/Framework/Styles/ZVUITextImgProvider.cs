using System.Diagnostics.CodeAnalysis;
using Client.Resources.Pools;
using Client.UI.Widgets.Texts.Emoji;
using Engine.Drawing;

namespace Client.UI.Framework.Styles;

/// <summary>The sets of pictures for texts, by name. Main thread only.</summary>
static class ZVUITextImgProvider
{
    public const string IMG_SET_EMOJI = "emoji";

    static readonly Dictionary<string, TextImgSet> _textImgCache = [];

    public static void Init() => LoadTextImgSet(IMG_SET_EMOJI, "Atlas/Materials/ugui_emoji", "Atlas/ugui_emoji");

    /// <summary>Loads both assets at once. Unless both are on the device, nothing changes.</summary>
    public static void LoadTextImgSet(string name, string atlasPath, string indexPath)
    {
        atlasPath = atlasPath.ToLowerInvariant();
        indexPath = indexPath.ToLowerInvariant();

        // The pool is small, and texts don't count as its users: it would evict the two.
        ResMgr.SetWhiteList(POOL_TYPE.Atlas, atlasPath, true);
        ResMgr.SetWhiteList(POOL_TYPE.Atlas, indexPath, true);

        Sprite? atlas = null;
        AtlasIndexAsset? index = null;
        ResMgr.LoadAtlasSprite(atlasPath, loaded => atlas = loaded, isSync: true);
        ResMgr.LoadAtlasIndexAsset(indexPath, loaded => index = loaded, isSync: true);
        if (atlas != null && index != null) Add(name, new TextImgSet(atlas, index));
    }

    /// <summary>False also for a set whose bundles a reload has closed.</summary>
    public static bool TryGetTextImgSet(string name, [NotNullWhen(true)] out TextImgSet? set)
    {
        set = _textImgCache.GetValueOrDefault(name) is { } known && known.atlas != null && known.atlasIndex != null ? known : null;
        return set is not null;
    }

    internal static void Add(string name, TextImgSet set) => _textImgCache[name] = set;
}
