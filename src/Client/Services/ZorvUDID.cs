using System.Text;
using Client.Common.Files;
using Engine;
using Engine.Devices;
using Protocol.Files;

namespace Client.Services;

/// <summary>A device id that is kept in a file of its own, so that it outlasts a change of the advertising id.</summary>
static class ZorvUDID
{
    const string UDID_FILE_PATH = "zorvudid.txt";

    static string m_udid = "";

    public static string GetIDFA() => AndroidSetting.GetIdfa();

    /// <summary>The engine's device id: 32 hexadecimal digits.</summary>
    public static string GetAndroidID() => DeviceFacts.Id;

    /// <summary>The engine's device id as a GUID with dashes.</summary>
    public static string GetAndroidIDToUUID() => Guid.Parse(GetAndroidID()).ToString();

    public static string GenerateRandomUUID() => Guid.NewGuid().ToString();

    /// <summary>The text of the id file. The first call writes the advertising id there, which is never empty on a desktop.</summary>
    public static string GetUDID()
    {
        if (m_udid == "") m_udid = ReadLocalFile(UDID_FILE_PATH);
        if (m_udid != "") return m_udid;
        m_udid = GetIDFA();
        WriteLocalFile(UDID_FILE_PATH, m_udid);
        return m_udid;
    }

    /// <summary>The path of a file in the data folder; empty for an empty name.</summary>
    public static string GetLocalPath(string? fileName)
    {
        if (string.IsNullOrEmpty(fileName)) return "";
        return fileName.StartsWith('/') ? Folders.Data + fileName : $"{Folders.Data}/{fileName}";
    }

    /// <summary>The text of a file in the data folder; empty if there is none.</summary>
    public static string ReadLocalFile(string? filePath)
    {
        var path = GetLocalPath(filePath);
        var text = "";
        if (Fence.HasFile(path)) FileGuard.Run(() => text = File.ReadAllText(path));
        return text;
    }

    /// <summary>Replaces a file in the data folder. An empty text isn't written.</summary>
    public static void WriteLocalFile(string? filePath, string? data)
    {
        var path = GetLocalPath(filePath);
        if (path == "" || string.IsNullOrEmpty(data)) return;
        if (CFileUtil.CreateDirectory(Path.GetDirectoryName(path)!) == 0)
            FileGuard.Run(() => WholeFile.Write(path, Encoding.UTF8.GetBytes(data)));
    }
}
