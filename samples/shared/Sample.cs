using Engine;
using Engine.Devices;
using Engine.Scenes;

namespace Samples;

/// <summary>Finds and opens the demonstration scenes. Each is a folder below samples/ that holds a file "scene.json".</summary>
static class Sample
{
    const string SceneFile = "scene.json";

    static readonly string s_root = Path.GetFullPath(Path.Combine(Folders.Content, "..", "samples"));

    /// <summary>In alphabetical order.</summary>
    public static string[] Names =>
        [.. Directory.EnumerateDirectories(s_root).Where(f => File.Exists(Path.Combine(f, SceneFile))).Select(f => Path.GetFileName(f))
            .Order(StringComparer.Ordinal)];

    /// <summary>Whether the scene edits the content, so that it must start although that has mistakes.</summary>
    public static bool IsEditor(string name) => name is "city-editor" or "path-editor" or "xml" or "zone-editor";

    public static string FolderOf(string name) => Path.Combine(s_root, name);

    /// <summary>Makes the resources of a sample, and those that all samples share, available like built-in ones.</summary>
    public static void AddResources(string name)
    {
        BuiltIn.AddFolder(Path.Combine(FolderOf("shared"), "resources"));
        BuiltIn.AddFolder(Path.Combine(FolderOf(name), "resources"));
    }

    public static void Open(string name)
    {
        AddResources(name);
        if (Host.Window is NoWindow) Log.Written += EndAtOwnFailure;
        Scene.OpenFile(Path.Combine(FolderOf(name), SceneFile));
    }

    /// <summary>A scene calls this when it has done all that it checks. A headless run ends with it; a window stays open.</summary>
    public static void End(bool hasFailed = false)
    {
        if (Host.Window is NoWindow) Host.Quit(hasFailed ? 1 : 0);
    }

    /// <summary>Without a window, nobody sees that a demonstration's own code has thrown, and it would wait for ever.</summary>
    static void EndAtOwnFailure(LogLine line)
    {
        // What a demonstration provokes, it logs to the channel "sample".
        if (line is { IsFailure: true, Channel: not "sample" }
            && line.Stack?.Contains($" at {nameof(Samples)}.", StringComparison.Ordinal) == true) Host.Quit(1);
    }
}
