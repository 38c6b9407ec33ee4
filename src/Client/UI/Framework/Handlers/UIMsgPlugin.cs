using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>Names the script plugin that gets the clicks of the ZVUIEvents on this object and below, in place of their window.</summary>
sealed class UIMsgPlugin : Behaviour
{
    [Setting] public string mPluginName = "";

    public string PluginName
    {
        get => mPluginName;
        set => mPluginName = value;
    }
}
