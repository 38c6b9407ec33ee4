using Client.Tools;

namespace Client.App;

/// <summary>The compiled plugins. The class of one is named after it, with "Ctl" at the end.</summary>
static class GamePlugin
{
    /// <summary>In the order in which they are set up. Test scenes add theirs.</summary>
    public static List<(string Name, EnumPluginType Type, Type? Class)> Plugins { get; } =
    [
        ("LogUtil", EnumPluginType.SYSTEM, null),
        ("Error", EnumPluginType.UI, null),
        ("AMeau", EnumPluginType.UI, typeof(AMeauCtl)),
        ("Loading", EnumPluginType.UI, null),
        ("PrivacyAsk", EnumPluginType.UI, null),
    ];

    public static void PluginRegister()
    {
        foreach (var (name, type, _) in Plugins) Manager.RegistPlugin(name, (int)type);
    }

    public static Type? FindClass(string plugin) => Plugins.Find(p => p.Name == plugin).Class;
}
