namespace Client.App;

/// What answers a plugin's messages. Of several of one name, the highest does.
enum EnumPluginType
{
    /// The controller on the plugin's window.
    UI = 0,

    /// An object of the plugin's compiled class.
    SYSTEM = 1,

    /// The scripts' global table of the plugin's name.
    LUA = 2,

    /// Nothing: only its set-up runs.
    SCENE = 3,
}
