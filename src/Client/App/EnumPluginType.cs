namespace Client.App;

/// <summary>What answers a plugin's messages. Of several of one name, the highest does.</summary>
enum EnumPluginType
{
    /// <summary>The controller on the plugin's window.</summary>
    UI = 0,

    /// <summary>An object of the plugin's compiled class.</summary>
    SYSTEM = 1,

    /// <summary>The scripts' global table of the plugin's name.</summary>
    LUA = 2,

    /// <summary>Nothing: only its set-up runs.</summary>
    SCENE = 3,
}
