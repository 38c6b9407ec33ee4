using System.Reflection;
using Client.Diagnostics;
using Client.Script;
using Client.UI.Framework;

namespace Client.App;

/// <summary>What carries out the actions of messages that begin with its name.</summary>
sealed class Plugin
{
    /// <summary>A SYSTEM plugin without a class.</summary>
    const int Missing = -1;

    readonly string m_plugin_name;
    readonly int m_plugin_type;
    object? m_plugin_obj;

    /// <summary>Sets the plugin's compiled class up, if the type asks for one.</summary>
    public Plugin(string name, int type)
    {
        (m_plugin_name, m_plugin_type) = (name, type);
        if ((EnumPluginType)type is not (EnumPluginType.UI or EnumPluginType.SCENE or EnumPluginType.SYSTEM)) return;
        var isSystem = type == (int)EnumPluginType.SYSTEM;
        if (GamePlugin.FindClass(name) is not { } found)
        {
            Debuger.LogError("[Plugin System not exist.]: " + name);
            if (isSystem) m_plugin_type = Missing;
            return;
        }
        if (isSystem) m_plugin_obj = Activator.CreateInstance(found);
        found.GetMethod("Init", BindingFlags.Public | BindingFlags.Static, [])?.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    public string GetPluginName() => m_plugin_name;

    /// <summary>A value of EnumPluginType, or -1 for one whose class is missing.</summary>
    public int GetPluginType() => m_plugin_type;

    /// <summary>Force makes the window of a UI plugin if there is none yet.</summary>
    public object? GetController(bool force) => (EnumPluginType)m_plugin_type switch
    {
        EnumPluginType.SCENE => null,
        EnumPluginType.UI => ZVUIManager.CreateWindow(m_plugin_name, force, null, ZVUIManager.GetViewLayerByName("Loading"))?.Get<BaseController>(),
        _ => m_plugin_obj ??= LuaManager.GetLuaTable(m_plugin_name),
    };
}
