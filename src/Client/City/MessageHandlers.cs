using System.Collections;
using Client.App;
using Client.Common;

namespace Client.City;

/// <summary>The handlers of one message group, which are registered and removed together. Doing either twice has no effect.</summary>
sealed class MessageHandlers(string group, params (string Action, Callback<Hashtable> Handler)[] actions)
{
    public void Register() => SetRegistered(true);

    public void Remove() => SetRegistered(false);

    // The bus is asked each time, because a reload empties it without telling its listeners.
    void SetRegistered(bool wanted)
    {
        foreach (var (action, handler) in actions)
        {
            var key = MsgHelper.Action(group, action);
            if (Messenger.HasListener(key, handler) == wanted) continue;
            if (wanted) MsgManager.AddListener(key, handler);
            else MsgManager.RemoveListener(key, handler);
        }
    }
}
