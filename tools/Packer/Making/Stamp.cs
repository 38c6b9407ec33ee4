using System.Text;

namespace Packer.Making;

/// <summary>
/// Tells whether a job's input has changed. Files and folders are judged by names, lengths and times, without reading them.
/// </summary>
static class Stamp
{
    /// <summary>Empty when there is nothing at the path.</summary>
    /// <param name="path">A full path, or the ending of a maker, whose stamp is its version.</param>
    public static string Of(string path)
    {
        if (!Path.IsPathRooted(path)) return Makers.For(path)?.Version ?? "";
        if (new FileInfo(path) is { Exists: true } file) return Of(file);
        if (!Directory.Exists(path)) return "";
        return Digest(string.Join('\n', FolderWalk.Files(path).Select(inner => $"{inner.FullName} {Of(inner)}")));
    }

    public static string Digest(string text) => MadeFile.Md5Of(Encoding.UTF8.GetBytes(text));

    /// <summary>A symbolic link has a length and a time of its own, which stay when its target changes.</summary>
    static string Of(FileInfo file)
    {
        var target = file.LinkTarget == null ? file : file.ResolveLinkTarget(returnFinalTarget: true);
        return target is FileInfo { Exists: true } real ? $"{real.Length} {real.LastWriteTimeUtc.Ticks}" : "";
    }
}
