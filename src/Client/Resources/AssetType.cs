namespace Client.Resources;

/// Kinds of downloaded assets, by their endings.
enum AssetType
{
    ASSETBUNDLE = 0,
    TEXTURE = 1,
    TEXT = 2,
    BYTES = 3,
    LUA = 4,

    /// Another ending, or not on the device.
    NONE = 5,
}
