using Client.Common.Files;
using Client.Resources;
using Engine;
using Engine.Content;

namespace Client.Script;

/// <summary>
/// Finds script modules by their `require` name, such as "ui.main.loginview": first among the downloaded modules, then among the shipped
/// ones. A missing module gives null. Main thread only.
/// </summary>
sealed class LuaResourceLoader
{
    const string Package = "lua";

    /// <summary>The shared buffer that ReadFileNoGC returns. Each call overwrites it.</summary>
    static readonly byte[] TempLuaBytes = new byte[1 << 20];
    static LuaResourceLoader? _instance;

    readonly List<string> _searchPaths = [];

    public LuaResourceLoader() => _instance = this;

    public static LuaResourceLoader Instance => _instance ?? new LuaResourceLoader();

    // ---- modules; dots in the ref name are replaced with slashes, as stack traces show them

    /// <summary>Reads a module for `require`.</summary>
    public byte[]? ReadFile(ref string name)
    {
        name = name.Replace('.', '/');
        return ReadDownLoadFile(name) ?? ReadResourceFile(name);
    }

    /// <summary>
    /// Reads a downloaded module without allocating. The first `length` bytes of the result are valid until the next call.
    /// </summary>
    public byte[]? ReadFileNoGC(ref string name, out long length)
    {
        name = name.Replace('.', '/');
        length = LoadLuaAsset(PackageName(name));
        if (length > 0) return TempLuaBytes;
        var bytes = ReadResourceFile(name);
        length = bytes?.Length ?? 0;
        return bytes;
    }

    /// <summary>Reads a module as text. Only shipped modules can be read this way, because downloaded ones are binary.</summary>
    public string? ReadFileStr(ref string name)
    {
        Log.Info("lua", "ReadFileStr fileName = " + name);
        name = name.Replace('.', '/');
        var asset = PackageName(name);
        AssetUpdateManager.GetAssetType(out _, Package, ref asset);     // starts a download if the module isn't on the device yet
        return ReadResourceFileStr(name);
    }

    static byte[]? ReadDownLoadFile(string name) => new Load(Package, PackageName(name), is_syn: true).bytes;

    static long LoadLuaAsset(string name)
    {
        long length = 0;
        if (AssetUpdateManager.GetAssetType(out var path, Package, ref name) == AssetType.LUA)
            CFileUtil.LoadEncryptBytesNoGC(path, TempLuaBytes, ref length);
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

    /// <summary>A module's file name in the package. The package is flat, so "/" becomes "%".</summary>
    static string PackageName(string name) => name.Replace('/', '%') + ".lua";

    // ---- plain files on disk, which `require` never uses

    /// <summary>Adds a search pattern, with "?" in place of the name. Returns false if it is already listed.</summary>
    public bool AddSearchPath(string path, bool front)
    {
        if (_searchPaths.Contains(path)) return false;
        _searchPaths.Insert(front ? 0 : _searchPaths.Count, path);
        return true;
    }

    public bool RemoveSearchPath(string path) => _searchPaths.Remove(path);

    /// <summary>Finds a file on the search paths, or returns null. A rooted path is returned without checking that it exists.</summary>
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
