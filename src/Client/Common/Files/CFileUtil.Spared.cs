using System.Text;
using Engine;
using Protocol.Files;

namespace Client.Common.Files;

/// <summary>Texts that must survive damage, and so have a spare copy: see SparedFile.</summary>
static partial class CFileUtil
{
    public static int SaveFileWithSpare(string file_name, string? content) => FileGuard.Run(() =>
    {
        ArgumentNullException.ThrowIfNull(content);
        SparedFile.Write(file_name, Encoding.UTF8.GetBytes(content + "\n"));
    });

    /// <summary>Empty if there is no file.</summary>
    public static string LoadFileWithSpare(string file_name) => LoadFileWithSpare(file_name, null);

    internal static string LoadFileWithSpare(string path, Func<byte[], bool>? isReadable)
    {
        byte[]? bytes = null;
        FileGuard.Run(() => bytes = SparedFile.Read(Fence.Writing(path), static text => Log.Warning("files", text), isReadable));
        return bytes == null ? "" : PackedFile.Text(bytes);
    }
}
