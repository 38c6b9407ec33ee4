using Client.App.Windows;
using Client.Diagnostics;
using Client.Tools.Menu;

namespace Client.App;

/// <summary>The list of compiled plugins. A plugin's class is named after the plugin, with the suffix "Ctl".</summary>
static class GamePlugin
{
    /// <summary>The plugins in set-up order. Sample scenes add their own.</summary>
    public static List<(string Name, EnumPluginType Type, Type? Class)> Plugins { get; } =
    [
        ("LogUtil", EnumPluginType.SYSTEM, typeof(LogUtilCtl)),
        ("Error", EnumPluginType.UI, typeof(ErrorCtl)),
        ("AMeau", EnumPluginType.UI, typeof(AMeauCtl)),
        ("Loading", EnumPluginType.UI, typeof(LoadingCtl)),
        ("PrivacyAsk", EnumPluginType.UI, typeof(PrivacyAskCtl)),
    ];

    public static void PluginRegister()
    {
        foreach (var (name, type, _) in Plugins) Manager.RegistPlugin(name, (int)type);
    }

    public static Type? FindClass(string plugin) => Plugins.Find(p => p.Name == plugin).Class;
}
