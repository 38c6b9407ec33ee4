using System.Numerics;

namespace Client.UI.Framework;

/// <summary>The fixed values of the canvas UI.</summary>
static class ZVUISettings
{
    public const string ProjectName = "Game";
    public const string FontDirAtResources = "fonts";
    public const string DefaultFontName = "Shentox_W01_ZV";
    public const string UIImageRootDir = "Assets/AssetRes/atlas_ugui";
    public const string DynResourceIconDir = "Assets/AssetRes/dyn_resource_icon";

    public static readonly Vector2 DesignSize = new(1334, 750);

    public static readonly float UiCameraOrthographicSize = DesignSize.Y / 2;
    public static readonly float UiCameraNearClipPlane = -500;
    public static readonly float UiCameraFarClipPlane = 500;

    /// <summary>Pooled and hidden items are moved here, which is cheaper than deactivating them.</summary>
    public static readonly Vector3 PositionOfInvisibleObject = new(-5000, -5000, 0);

    /// <summary>The asset path of each of the UI's own atlases, in the order in which they are loaded.</summary>
    public static readonly IReadOnlyDictionary<string, string> AtlasNameAndDir = new OrderedDictionary<string, string>
    {
        ["AllianceFlag_ref"] = $"{UIImageRootDir}/Atlas_AllianceFlag",
        ["HeroHexagon_ref"] = $"{UIImageRootDir}/Atlas_HeroHexagon",
        ["Loading"] = $"{UIImageRootDir}/Atlas_Loading",
        [$"{ProjectName}_ref"] = $"{UIImageRootDir}/Atlas_{ProjectName}",
        [$"{ProjectName}Basic_ref"] = $"{UIImageRootDir}/Atlas_{ProjectName}Basic",
        [$"{ProjectName}Main_ref"] = $"{UIImageRootDir}/Atlas_{ProjectName}Main",
        [$"{ProjectName}Ava_ref"] = $"{UIImageRootDir}/Atlas_{ProjectName}Ava",
        ["Icon"] = $"{UIImageRootDir}/Icon",
    };

    /// <summary>Whether an item at this position counts as moved out of sight: more than halfway to PositionOfInvisibleObject.</summary>
    public static bool IsParked(Vector3 position) => position.X < PositionOfInvisibleObject.X / 2
        || position.Y < PositionOfInvisibleObject.Y / 2;
}
