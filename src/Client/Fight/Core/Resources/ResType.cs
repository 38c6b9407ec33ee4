/*
 * Ties the type text of a resource record to the class that loads it. ResInfo.PrefixString2Type
 * picks a text from an asset's name, and NewResourceMgr.NewResource passes the record's text to
 * ClassOf and invokes the constructor it returns. The constants share their names with resource
 * classes, so ClassOf needs the ZorvGame qualifier to reach the classes.
 */
namespace ZorvGame;

/// <summary>The values of ResInfo.iType. The resource list stores these texts.</summary>
static class ResType
{
    /// <summary>
    /// Also the result for a name with no known prefix; it still loads, as a plain Resource.
    /// </summary>
    public const string None = "nono";
    public const string ManifestResource = "mainInfo";
    public const string ResInfosResource = "resInfo";
    public const string CsvListResource = "csvInfo";
    public const string PanelResource = "panelInfo";
    public const string EffectResource = "effectInfo";
    /// <summary>
    /// Matching is case-sensitive, so "iconInfo" would get null from ClassOf.
    /// </summary>
    public const string IconResource = "IconInfo";
    public const string ModelResource = "ModelInfo";
    /// <summary>
    /// ClassOf has no arm for this text, so LoadResource logs an error and calls back with null.
    /// </summary>
    public const string SceneCfgResource = "sceneCfgInfo";
    public const string LightMapResource = "lightMapInfo";
    public const string SceneDataResource = "sceneDataInfo";
    public const string BoneResource = "boneInfo";
    public const string ShaderResource = "shaderInfo";
    public const string SoundResource = "soundInfo";
    /// <summary>
    /// Chosen by the whole name "static_shader", whose prefix "static_" alone would give None.
    /// </summary>
    public const string PreloadShaderResource = "preShaderInfo";
    public const string TimelineResource = "timelineInfo";
    /// <summary>
    /// Shares its class with IconResource, but ResPreloadChecker counts only icons among the
    /// effects.
    /// </summary>
    public const string TextureResource = "textureInfo";
    public const string SpineResource = "spineInfo";
    public const string SpriteAnimation = "spriteAnimation";

    /// <summary>The constructor of a type's resource class; null for a type that can't be loaded.</summary>
    public static Func<ResInfo, Resource>? ClassOf(string type) => type switch
    {
        ManifestResource => static info => new ZorvGame.ManifestResource(info),
        ResInfosResource => static info => new ZorvGame.ResInfosResource(info),
        CsvListResource => static info => new ZorvGame.CsvListResource(info),
        IconResource or TextureResource => static info => new ZorvGame.TextureResource(info),
        LightMapResource => static info => new ZorvGame.LightMapResource(info),
        SceneDataResource => static info => new ZorvGame.SceneDataResource(info),
        ShaderResource => static info => new ZorvGame.ShaderResource(info),
        SoundResource => static info => new ZorvGame.SoundResource(info),
        PreloadShaderResource => static info => new ZorvGame.PreloadShaderResource(info),
        None or PanelResource or EffectResource or ModelResource or BoneResource or TimelineResource or SpineResource or SpriteAnimation =>
            static info => new Resource(info),
        _ => null,
    };
}
