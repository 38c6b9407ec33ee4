using Engine.Lua;

namespace Client.Resources.Update;

/// <summary>What scripts see of the downloads and their records.</summary>
[LuaClasses(typeof(AssetInfo), typeof(ASSET_TYPE), typeof(PRE_DOWNLOAD_ORDER), typeof(LocalFileItem), typeof(DownloadedAssetInfo))]
[LuaClasses(typeof(AssetDownloadManager), typeof(AssetUpdateClient), typeof(ASSET_DOWNLOAD_STATUS))]
[LuaClasses(typeof(DownloadAssetInfo), Except = "m_download_helper")]
static partial class UpdateClasses;
