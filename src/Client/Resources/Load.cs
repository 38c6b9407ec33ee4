using Client.Common.Files;

namespace Client.Resources;

/// One asset of a downloaded package, read when this is made.
sealed class Load
{
    readonly byte[]? m_bytes;

    public Load(string package, string name)
    {
        m_bytes = AssetUpdateManager.GetAssetType(out var path, package, ref name) switch
        {
            AssetType.NONE => null,
            AssetType.LUA => CFileUtil.LoadEncryptBytes(path),
            _ => CFileUtil.LoadObject(path),
        };
    }

    /// None when the asset isn't on the device or is damaged.
    public byte[]? bytes => m_bytes;

    /// The file as it is. None when there isn't one.
    public static byte[]? ForceLoadBytes(string package, string name) => CFileUtil.LoadObject(AssetUpdateManager.GetAssetFullName(package, name));
}
