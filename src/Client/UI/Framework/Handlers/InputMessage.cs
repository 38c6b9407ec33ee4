using System.Collections;
using Client.App;

namespace Client.UI.Framework.Handlers;

/// <summary>A click, press or drag that has found its owner.</summary>
/// <param name="IsForScript">Whether the owner is a script, which takes it through a callback and not through the bus.</param>
/// <param name="KeepsBrackets">Whether scripts get the key with the parameters that the control's name carries.</param>
readonly record struct InputMessage(string Key, Hashtable Table, bool IsForScript, bool KeepsBrackets)
{
    public string ScriptKey => KeepsBrackets ? Key : Messenger.EVENT_REGEX.Replace(Key, "");

    public void Broadcast() => MsgManager.Broadcast(Key, Table);
}
