using Client.App;
using Engine;
using Engine.Devices;
using Protocol.Files;

namespace Client.Tools;

/// <summary>
/// The one folder outside the player's data in which developers' tools may write. Only a tool's scene opens it. Scripts can't
/// reach this class, and their own file functions stay inside the folders that Fence allows.
/// </summary>
sealed class ProjectFolder
{
    readonly string _root;

    ProjectFolder(string root) => _root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));

    /// <summary>The folder that the command line names, if it does.</summary>
    public static string? Given { get; set; }

    /// <summary>Where the sample game keeps what the tools edit.</summary>
    public static string Standard => Path.Combine(Folders.Content, "tools");

    /// <summary>
    /// Opens the given folder, or else the standard one. Without a window, a temporary copy stands in for the standard one.
    /// </summary>
    public static ProjectFolder Open()
    {
        if (Const.IS_RELEASE) throw new InvalidOperationException("The tools don't run in a release build");
        if (Given != null || Host.Window is not NoWindow) return new ProjectFolder(Given ?? Standard);

        var copy = new ProjectFolder(Path.Combine(Folders.Temporary, "project"));
        if (Directory.Exists(copy._root)) Directory.Delete(copy._root, recursive: true);
        foreach (var file in Directory.EnumerateFiles(Standard, "*", SearchOption.AllDirectories))
        {
            var target = copy.PathOf(Path.GetRelativePath(Standard, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }

    /// <summary>The full path of a file or folder in it. Throws UnauthorizedAccessException for a name that leads outside.</summary>
    public string PathOf(string name)
    {
        var path = Path.GetFullPath(name, _root);
        return path == _root || path.StartsWith(_root + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : throw new UnauthorizedAccessException($"{path} lies outside the project's folder {_root}: name another one with --project");
    }

    /// <summary>A file's content; null if there is no such file.</summary>
    public byte[]? Read(string name) => File.Exists(PathOf(name)) ? File.ReadAllBytes(PathOf(name)) : null;

    /// <summary>Makes a file what Read has returned for it.</summary>
    public void PutBack(string name, byte[]? content)
    {
        if (content != null) Write(name, content);
        else File.Delete(PathOf(name));
    }

    /// <summary>Writes a file whole, and makes its folder if need be.</summary>
    public void Write(string name, ReadOnlySpan<byte> content)
    {
        var path = PathOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        WholeFile.WriteUnfenced(path, content);
    }
}
