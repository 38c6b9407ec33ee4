using Client.Common.Files;

namespace Client.Resources;

/// <summary>One asset of a downloaded package, read when this is made.</summary>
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

    /// <summary>None when the asset isn't on the device or is damaged.</summary>
    public byte[]? bytes => m_bytes;

    /// <summary>The file as it is. None when there isn't one.</summary>
    public static byte[]? ForceLoadBytes(string package, string name) => CFileUtil.LoadObject(AssetUpdateManager.GetAssetFullName(package, name));
}
