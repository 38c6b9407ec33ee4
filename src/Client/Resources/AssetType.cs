namespace Client.Resources;

/// <summary>Kinds of downloaded assets, by their endings.</summary>
enum AssetType
{
    ASSETBUNDLE = 0,
    TEXTURE = 1,
    TEXT = 2,
    BYTES = 3,
    LUA = 4,

    /// <summary>Another ending, or not on the device.</summary>
    NONE = 5,
}
