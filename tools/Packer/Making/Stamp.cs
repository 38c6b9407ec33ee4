using System.Text;

namespace Packer.Making;

/// <summary>Tells whether a file or folder has changed, by names, lengths and times, without reading it.</summary>
static class Stamp
{
    /// <summary>Empty when there is nothing at the path.</summary>
    public static string Of(string path)
    {
        if (new FileInfo(path) is { Exists: true } file) return Of(file);
        if (!Directory.Exists(path)) return "";
        var lines = new DirectoryInfo(path).EnumerateFiles("*", SearchOption.AllDirectories).Select(inner => $"{inner.FullName} {Of(inner)}");
        return Digest(string.Join('\n', lines.Order(StringComparer.Ordinal)));
    }

    public static string Digest(string text) => MadeFile.Md5Of(Encoding.UTF8.GetBytes(text));

    static string Of(FileInfo file) => $"{file.Length} {file.LastWriteTimeUtc.Ticks}";
}
