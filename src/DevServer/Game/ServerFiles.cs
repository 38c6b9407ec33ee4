using Engine;
using Engine.Content;

namespace DevServer.Game;

/// <summary>
/// The files of the server's tables and commands. They are read on every use, so that edits count at once, until somebody watches them:
/// from the first call of TakeEdits on, an edit counts when the next call has found it sound. The games can be told at that moment, and a
/// file that is half written harms nobody.
/// </summary>
public sealed class ServerFiles
{
    Dictionary<string, byte[]>? _held;           // by path

    public bool Exists(string path) => _held?.ContainsKey(path) ?? File.Exists(path);

    public byte[] Read(string path) => _held == null ? File.ReadAllBytes(path) : _held.GetValueOrDefault(path)
        ?? throw new FileNotFoundException($"There is no file {path}");

    public ReadOnlyMemory<byte> ReadJson(string path)
    {
        var bytes = Read(path);
        return bytes.AsMemory(ByteOrderMark.End(bytes));
    }

    /// <summary>The JSON files directly in a folder.</summary>
    public IEnumerable<string> JsonIn(string folder) => _held == null ? FilesIn(folder, "*.json")
        : _held.Keys.Where(path => Path.GetDirectoryName(path) == folder && path.EndsWith(".json", StringComparison.Ordinal));

    /// <summary>Takes over what has been edited below the folders, unless the check throws.</summary>
    public void TakeEdits(string[] folders, Action check)
    {
        var before = _held;
        _held = folders.SelectMany(static folder => FilesIn(folder, "*", SearchOption.AllDirectories))
            .ToDictionary(static path => path, File.ReadAllBytes);
        try
        {
            check();
        }
        catch
        {
            _held = before;
            throw;
        }
    }

    static IEnumerable<string> FilesIn(string folder, string pattern, SearchOption reach = SearchOption.TopDirectoryOnly) =>
        Directory.Exists(folder) ? Folders.FilesIn(folder, pattern, reach) : [];
}
