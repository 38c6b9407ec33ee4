using Client.Common.Files;
using Client.Resources;
using Engine;
using Engine.Content;

namespace Client.Script;

/// <summary>
/// Finds script modules by the names that `require` has for them, such as "ui.main.loginview": first among the downloaded
/// ones, then among those shipped with the program. A module that is nowhere gives none. Main thread only.
/// </summary>
sealed class LuaResourceLoader
{
    const string Package = "lua";

    /// <summary>What ReadFileNoGC returns; each call writes over it.</summary>
    static readonly byte[] TempLuaBytes = new byte[1 << 20];
    static LuaResourceLoader? _instance;

    readonly List<string> _searchPaths = [];

    public LuaResourceLoader() => _instance = this;

    public static LuaResourceLoader Instance => _instance ?? new LuaResourceLoader();

    // ---- modules; the name comes back with slashes, as traces show it

    /// <summary>What `require` asks.</summary>
    public byte[]? ReadFile(ref string name)
    {
        name = name.Replace('.', '/');
        return ReadDownLoadFile(name) ?? ReadResourceFile(name);
    }

    /// <summary>Allocates nothing for a downloaded module: the caller runs the first `length` bytes before the next call.</summary>
    public byte[]? ReadFileNoGC(ref string name, out long length)
    {
        name = name.Replace('.', '/');
        length = LoadLuaAsset(PackageName(name));
        if (length > 0) return TempLuaBytes;
        var bytes = ReadResourceFile(name);
        length = bytes?.Length ?? 0;
        return bytes;
    }

    /// <summary>Shipped modules only: downloaded ones are bytes and no text.</summary>
    public string? ReadFileStr(ref string name)
    {
        Log.Info("lua", "ReadFileStr fileName = " + name);
        name = name.Replace('.', '/');
        var asset = PackageName(name);
        AssetUpdateManager.GetAssetType(out _, Package, ref asset);     // one that isn't on the device yet gets downloaded
        return ReadResourceFileStr(name);
    }

    static byte[]? ReadDownLoadFile(string name) => new Load(Package, PackageName(name)).bytes;

    static long LoadLuaAsset(string name)
    {
        long length = 0;
        if (AssetUpdateManager.GetAssetType(out var path, Package, ref name) == AssetType.LUA) CFileUtil.LoadEncryptBytesNoGC(path, TempLuaBytes, ref length);
        return length;
    }

    static byte[]? ReadResourceFile(string name) => ReadResource(name, static asset => asset.Bytes);

    static string? ReadResourceFileStr(string name) => ReadResource(name, static asset => asset.Text);

    static T? ReadResource<T>(string name, Func<TextAsset, T> read) where T : class
    {
        if (BuiltIn.Load<TextAsset>($"Lua/{name}.lua") is not { } asset) return null;
        var content = read(asset);
        BuiltIn.Unload(asset);
        return content;
    }

    /// <summary>Modules of all folders lie side by side in the package.</summary>
    static string PackageName(string name) => name.Replace('/', '%') + ".lua";

    // ---- files of the disk, which `require` never looks at

    /// <summary>The path has a "?" where the name goes. False if it is there already.</summary>
    public bool AddSearchPath(string path, bool front)
    {
        if (_searchPaths.Contains(path)) return false;
        _searchPaths.Insert(front ? 0 : _searchPaths.Count, path);
        return true;
    }

    public bool RemoveSearchPath(string path) => _searchPaths.Remove(path);

    /// <summary>The full path of an existing file, or none. A rooted path is taken as it is.</summary>
    public string? FindFile(string name)
    {
        if (name == "") return "";
        if (Path.IsPathRooted(name)) return name.EndsWith(".lua", StringComparison.Ordinal) ? name : name + ".lua";
        if (name.EndsWith(".lua", StringComparison.Ordinal)) name = name[..^4];
        return _searchPaths.Select(path => path.Replace("?", name)).FirstOrDefault(File.Exists);
    }

    public byte[]? ReadLocalFile(string name) => FindFile(name) is { } path ? CFileUtil.LoadFileBytes(path) : null;

    public string? ReadLocalFileStr(string name) => FindFile(name) is { } path && File.Exists(path) ? CFileUtil.LoadFile(path) : null;
}
