using Client.Common.Containers;
using Client.Diagnostics;

namespace Client.App;

/// <summary>Finds plugins by name. Main thread only.</summary>
static class PluginManager
{
    /// <summary>Plugins by name. Each list has at most one plugin of each type, highest type first.</summary>
    static readonly Dictionary<string, List<Plugin>> s_plugin_table = [];
    static readonly Dictionary<string, List<Plugin>>.AlternateLookup<ReadOnlySpan<char>> s_bySlice =
        s_plugin_table.GetAlternateLookup<ReadOnlySpan<char>>();

    public static void Init() => s_plugin_table.Clear();

    public static void UnInit() => s_plugin_table.Clear();

    public static void RegistPlugin(string name, int type)
    {
        var plugins = s_plugin_table.GetOrCreate(name);
        if (plugins.Exists(p => p.GetPluginType() == type))
        {
            Debuger.LogError($"[RegistPlugin]: plugin of this type has exist. {name} , {(EnumPluginType)type}");
            return;
        }
        plugins.Add(new Plugin(name, type));
        plugins.Sort(static (a, b) => b.GetPluginType().CompareTo(a.GetPluginType()));
    }

    /// <summary>Removes the plugin of this name and type. Type -1 removes all plugins of the name.</summary>
    public static void UnregisterPlugin(string name, int type)
    {
        if (type == -1) s_plugin_table.Remove(name);
        else if (s_plugin_table.TryGetValue(name, out var plugins)) plugins.RemoveAll(p => p.GetPluginType() == type);
    }

    public static Plugin? GetPlugin(ReadOnlySpan<char> name) =>
        s_bySlice.TryGetValue(name, out var plugins) && plugins.Count > 0 ? plugins[0] : null;
}
