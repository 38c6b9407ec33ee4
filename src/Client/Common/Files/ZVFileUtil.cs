using System.Text;
using Protocol.Files;

namespace Client.Common.Files;

/// <summary>File functions for scripts. They never throw: a failure gives -1 or an empty value.</summary>
static class ZVFileUtil
{
    public static int CreateDirectory(string file_name) => CFileUtil.CreateDirectory(file_name);

    public static bool ExistDirectory(string file_name) => Fence.HasFolder(file_name);

    public static bool ExistFile(string file_name) => Fence.HasFile(file_name);

    public static int DeleteFile(string file_name) => FileGuard.Run(() =>
    {
        if (Fence.HasFile(file_name)) File.Delete(Fence.Writing(file_name));
    });

    public static int AppendString(string file_name, string content) => CFileUtil.AppendFile(file_name, content);

    public static int SaveString(string file_name, string? content) => CFileUtil.SaveFile(file_name, content);

    public static int LoadString(string file_name, ref string content)
    {
        var text = "";
        var result = FileGuard.Run(() => text = File.ReadAllText(Fence.Reading(file_name)));
        content = text;
        return result;
    }

    /// <summary>Writes the bytes. If that fails, no file is left at the path.</summary>
    public static int SaveBytes(string file_name, byte[] bytes) =>
        FileGuard.Run(() => WholeFile.WriteOrRemove(file_name, file => file.Write(bytes)));

    public static byte[]? LoadBytes(string file_name) => CFileUtil.LoadFileBytes(file_name);

    public static int SaveEncryptString(string content, string path)
    {
        var text = "";
        return FileGuard.Run(() => text = StringFile.Encrypt(Encoding.UTF8.GetBytes(content))) == 0 ? SaveString(path, text) : -1;
    }

    /// <summary>Reads a file written by SaveEncryptString. CFileUtil.LoadEncryptString uses a different format.</summary>
    public static int LoadEncryptString(string path, ref string content)
    {
        string stored = "", text = "";
        var result = LoadString(path, ref stored);
        if (stored.Length > 0) result = FileGuard.Run(() => text = Encoding.UTF8.GetString(StringFile.Decrypt(stored)));
        content = text;
        return result;
    }

    /// <summary>Reads a shipped text file. A missing plain file gives 0 and an empty text; an unreadable packed file gives -1.</summary>
    public static int LoadStreamingAssetsString(string path, ref string content)
    {
        content = "";
        if (!PackedFile.IsPath(path)) return Fence.HasFile(path) ? LoadString(path, ref content) : 0;
        if (PackedFile.Load(path) is not { } bytes) return -1;
        content = PackedFile.Text(bytes);
        return 0;
    }

    public static byte[]? LoadStreamingAssetsBytes(string path) =>
        PackedFile.IsPath(path) ? PackedFile.Load(path, logPath: false) : LoadBytes(path);
}
