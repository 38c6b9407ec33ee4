using System.Reflection;
using Client.App.Windows;
using Client.Diagnostics;
using Client.Script;
using Client.UI.Framework;
using Client.UI.Framework.Views;
using Engine.Objects;

namespace Client.App;

/// <summary>A named receiver of messages: it runs the action of every "name:action" message.</summary>
sealed class Plugin
{
    /// <summary>The type of a SYSTEM plugin whose class was not found.</summary>
    const int Missing = -1;

    readonly string m_plugin_name;
    readonly int m_plugin_type;
    object? m_plugin_obj;

    /// <summary>Creates the plugin and sets up its compiled class, if its type has one.</summary>
    public Plugin(string name, int type)
    {
        m_plugin_name = name;
        m_plugin_type = type;
        if ((EnumPluginType)type is not (EnumPluginType.UI or EnumPluginType.SCENE or EnumPluginType.SYSTEM)) return;
        var isSystem = type == (int)EnumPluginType.SYSTEM;
        if (GamePlugin.FindClass(name) is not { } found)
        {
            Debuger.LogError("[Plugin System not exist.]: " + name);
            if (isSystem) m_plugin_type = Missing;
            return;
        }
        if (isSystem) m_plugin_obj = Activator.CreateInstance(found);
        var init = found.GetMethod("Init", BindingFlags.Public | BindingFlags.Static, []);
        init?.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    public string GetPluginName() => m_plugin_name;

    /// <summary>A value of EnumPluginType, or -1 for one whose class is missing.</summary>
    public int GetPluginType() => m_plugin_type;

    /// <summary>
    /// The object that handles the plugin's actions. With force, a UI plugin's window is created if it doesn't exist yet.
    /// </summary>
    public object? GetController(bool force) => (EnumPluginType)m_plugin_type switch
    {
        EnumPluginType.SCENE => null,
        EnumPluginType.UI => WindowController(force),
        _ => m_plugin_obj ??= LuaManager.GetLuaTable(m_plugin_name),
    };

    /// <summary>A script's window has only a view. It runs no actions, but a message with force still shows it.</summary>
    Component? WindowController(bool force)
    {
        var window = ZVUIManager.CreateWindow(m_plugin_name, force, null, ZVUIManager.GetViewLayerByName("Loading"));
        return window?.Get<BaseController>() ?? (Component?)window?.Get<ViewBase>();
    }
}
