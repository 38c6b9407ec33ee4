using Engine.Content;

namespace Client.Resources.Pools;

// How the bundle path of each kind of asset is built. Every text is built once and then cached, because loads are frequent.
sealed partial class ResMgr
{
    public const string DIR_PATH_EFFECTS = "effects/";
    public const string DIR_PATH_CHARACTOR = "character/";
    public const string DIR_PATH_DRAGON = "character/";
    public const string DIR_PATH_SLG_CHARACTOR = "SLG_Character/";
    public const string DIR_PATH_BATTLE_SCENE = "scene/";
    public const string DIR_PATH_ATLAS = "atlas/";
    public const string DIR_PATH_MUSIC = "music/";
    public const string DIR_PATH_MATERIALS = "materials/";
    public const string DIR_PATH_SPRITEATLAS = "spriteatlas/";
    public const string ATLAS_HIGH_PATH = DIR_PATH_SPRITEATLAS + "high_quality/";
    public const string ATLAS_LOW_PATH = DIR_PATH_SPRITEATLAS + "low_quality/";
    public const string ATLAS_UGUI = DIR_PATH_SPRITEATLAS + "atlas_ugui/";

    const string HighFolder = "high", LowFolder = "low";
    internal const string IconPackage = "dyn_resource_icon";

    public static string TEXTURE_PATH = "texture/";

    static readonly Dictionary<string, string> m_up_to_lower_dic = [];
    static readonly Dictionary<string, string> m_replace_dic = [];
    static readonly Dictionary<(string, string), string> s_joined = [];
    static readonly Dictionary<(string Path, string Asset), string> s_objectPaths = [];
    static readonly Dictionary<(string Package, string Level, string Folder, string Name), string> s_levelPaths = [];

    static void ClearPathCaches()
    {
        m_up_to_lower_dic.Clear();
        m_replace_dic.Clear();
        s_joined.Clear();
        s_objectPaths.Clear();
        s_levelPaths.Clear();
    }

    public static string StringToLower(string up)
    {
        if (m_up_to_lower_dic.TryGetValue(up, out var lower)) return lower;
        lower = up.ToLowerInvariant();
        m_up_to_lower_dic[up] = lower;
        return lower;
    }

    /// <summary>Only the replacement of "/" by "%" is cached.</summary>
    public static string ReplaceString(string raw, string old_value, string new_value)
    {
        if (!raw.Contains(old_value, StringComparison.Ordinal)) return raw;
        if (old_value != "/" || new_value != "%") return raw.Replace(old_value, new_value, StringComparison.Ordinal);
        if (m_replace_dic.TryGetValue(raw, out var replaced)) return replaced;
        replaced = raw.Replace('/', '%');
        m_replace_dic[raw] = replaced;
        return replaced;
    }

    /// <summary>Scripts pass nil for an asset name that they don't need.</summary>
    static string LowerName(string? name) => string.IsNullOrEmpty(name) ? "" : StringToLower(name);

    static string Join(string first, string second)
    {
        if (s_joined.TryGetValue((first, second), out var joined)) return joined;
        joined = first + second;
        s_joined[(first, second)] = joined;
        return joined;
    }

    /// <summary>The pool knows an asset by its bundle's folder and its own name.</summary>
    static string ObjectPath(string path, string? asset_name)
    {
        if (string.IsNullOrEmpty(asset_name)) return path;
        if (s_objectPaths.TryGetValue((path, asset_name), out var known)) return known;
        known = $"{UpToLast('/', path)}/{asset_name}";
        s_objectPaths[(path, asset_name)] = known;
        return known;
    }

    static string UpToLast(char mark, string text) =>
        text.LastIndexOf(mark) is >= 0 and var at ? text[..at] : throw new ArgumentException($"\"{text}\" should contain a \"{mark}\"");

    /// <summary>Such as "ui/high/character/knight": the pool's package, the level folder, the folder and the name, in lower case.</summary>
    static string LevelPath(string pool_key, string level, string folder, string name)
    {
        var key = (Package: s_pool_dic[pool_key].m_pkg_name, level, folder, name);
        if (s_levelPaths.TryGetValue(key, out var path)) return path;
        path = $"{key.Package}/{level}/{folder}{name}".ToLowerInvariant();
        s_levelPaths[key] = path;
        return path;
    }

    static string GetResPathByResLevel(bool low_level) => low_level ? LowFolder : HighFolder;

    public static string GetEffectPath(string eff_name) => LevelPath(POOL_TYPE.Effect, resource_path, DIR_PATH_EFFECTS, eff_name);

    /// <summary>The name of an effect's asset inside its bundle: what follows the last "_".</summary>
    static string GetEffectFileName(string effect_path) => effect_path[(effect_path.LastIndexOf('_') + 1)..];

    public static string GetRPGBattleSceneModelNameBySceneName(string name) => UpToLast('_', name);

    public static string GetCardModelNameByCharacterName(string c_name) => c_name;

    static string CharacterPath(string pool_key, string name) => LevelPath(pool_key, resource_path, DIR_PATH_CHARACTOR, name);

    static string LordPath(string name, bool low_level, string pool_key = POOL_TYPE.Charactor) =>
        LevelPath(pool_key, GetResPathByResLevel(low_level), DIR_PATH_DRAGON, name);

    /// <summary>The dragons "dragon_red_01" and "dragon_red_02" share the bundle "dragon_red".</summary>
    static string DragonPath(string name, bool low_level) => LordPath(UpToLast('_', name), low_level);

    static string SLGModelPath(string name) => LevelPath(POOL_TYPE.SLGCharactor, resource_path, DIR_PATH_SLG_CHARACTOR, name);

    static string BattleScenePath(string name, bool low_level) =>
        LevelPath(POOL_TYPE.BattleScene, GetResPathByResLevel(low_level), DIR_PATH_BATTLE_SCENE, name);

    static string RPGBattleScenePath(string name, bool low_level) =>
        BattleScenePath(GetRPGBattleSceneModelNameBySceneName(name), low_level);

    internal static string MusicPath(string name) => Join(DIR_PATH_MUSIC, StringToLower(name));

    /// <summary>An icon has a bundle of its own, or else is a built-in picture.</summary>
    static string IconPath(string name) => HasAssetKey(IconPackage, Join(name, AssetBundle.Ending)) ? name : Join(TEXTURE_PATH, name);
}
