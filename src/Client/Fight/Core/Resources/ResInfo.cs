using Client.Resources;

namespace ZorvGame;

/// <summary>One asset of the fight game, as its resource list describes it.</summary>
sealed class ResInfo
{
    public const string PKG_NAME = "fightgame";

    /// <summary>How the names of main resource files begin.</summary>
    public static readonly string[] MainResPrefix =
    [
        "allresinfo", "allcsvinfo", "alllua", "panel_", "icon_", "fx_", "mo_", "cfg_", "lm_", "sd_", "bo_", "shader_", "snd_",
        "static_shader",
        "tl_", "fight_", "scene_", "c_", "C_", "Fight_", "t_", "sp_", "eff_",
    ];

    [Column(0)] public int nResID;
    [Column(1)] public string strName = "";             // the asset's name inside its bundle
    [Column(2)] public string strUrl = "";              // its path below the package, without an ending
    [Column(3)] public string iType = "";               // selects the resource class
    [Column(4)] public int m_size;                      // its weight in a scene's loading progress
    [Column(5)] public bool m_bDepend;                  // other bundles must be loaded first
    [Column(6)] public string bz = "";                  // a remark; only the table form has it

    public string GetAssetPath() => PKG_NAME + "/" + strUrl;

    /// <summary>The name of the bundle's file in its package.</summary>
    public string GetAssetBundlePath() => BundleFile.NameOf(GetAssetPath());

    public void Save(JGameStream stream)
    {
        stream.WriteString(iType);
        stream.WriteString(strUrl);
        stream.WriteString(strName);
        stream.WriteInt(nResID);
        stream.WriteInt(m_size);
        stream.WriteBool(m_bDepend);
    }

    /// <summary>False if the data ends before the record does.</summary>
    public bool Load(JGameStream stream)
    {
        if (!stream.ReadString(out var type) || !stream.ReadString(out var url) || !stream.ReadString(out var name)) return false;
        iType = type;
        strUrl = url;
        strName = name;
        nResID = stream.ReadInt();
        m_size = stream.ReadInt();
        return stream.ReadBool(out m_bDepend) == sizeof(bool);
    }

    /// <summary>The name up to and including its first "_"; empty without one.</summary>
    public static string GetPrefixString(string name) => name[..(name.IndexOf('_') + 1)];

    public static string PrefixString2Type(string name) => name switch
    {
        "allresinfo" => ResType.ResInfosResource,
        "allcsvinfo" => ResType.CsvListResource,
        "static_shader" => ResType.PreloadShaderResource,
        _ => GetPrefixString(name) switch
        {
            "c_" or "scene_" or "mo_" => ResType.ModelResource,
            "fight_" or "panel_" => ResType.PanelResource,
            "fx_" => ResType.EffectResource,
            "icon_" => ResType.IconResource,
            "cfg_" => ResType.SceneCfgResource,
            "lm_" => ResType.LightMapResource,
            "sd_" => ResType.SceneDataResource,
            "bo_" => ResType.BoneResource,
            "shader_" => ResType.ShaderResource,
            "snd_" => ResType.SoundResource,
            "tl_" => ResType.TimelineResource,
            "t_" => ResType.TextureResource,
            "sp_" => ResType.SpineResource,
            _ => ResType.None,
        },
    };

    public static bool IsMainResFile(string fileName) =>
        !fileName.Contains(".meta") && !fileName.Contains(".manifest")
            && MainResPrefix.Any(prefix => fileName.StartsWith(prefix, StringComparison.Ordinal));
}
