namespace Client.App;

/// <summary>What handles a plugin's messages. If several plugins share a name, the one with the highest type handles them.</summary>
enum EnumPluginType
{
    /// <summary>The controller on the plugin's window.</summary>
    UI = 0,

    /// <summary>An object of the plugin's compiled class.</summary>
    SYSTEM = 1,

    /// <summary>The scripts' global table of the plugin's name.</summary>
    LUA = 2,

    /// <summary>No handler: only the plugin's set-up runs.</summary>
    SCENE = 3,
}
