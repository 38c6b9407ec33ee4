using Engine;

namespace ZorvGame;

/// <summary>
/// The loader mode and the base paths of fight-game assets. Content is made for "android", so every system uses those paths.
/// </summary>
static class GlobleConfig
{
    public static eGameState m_gameState = eGameState.Update;
    public static eDownLoadType m_downLoadType = eDownLoadType.StreamingAssetsPath;
    public static string s_fileServerIP = "";
    public static string s_fileServerPort = "";
    public static string s_fileServerBasePath = "";

    public static string s_androidStreamingAssetsPath => Folders.Content + "/android/";
    public static string s_androidPersistentDataPath => "file://" + GetPersistentPath_File();

    public static string GetStreamingPath() => s_androidStreamingAssetsPath;

    public static string GetPersistentPath() => s_androidPersistentDataPath;

    public static string GetPersistentPath_File() => Folders.Data + "/android/";

    /// <summary>The first result is cached, even if the prefix changes later.</summary>
    public static string GetFileServerPath()
    {
        if (s_fileServerBasePath == "") s_fileServerBasePath = $"http://{s_fileServerIP}:{s_fileServerPort}/{ExportDefine.m_prefix}/";
        return s_fileServerBasePath;
    }
}
