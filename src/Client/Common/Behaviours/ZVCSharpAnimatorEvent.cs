using System.Collections;
using Client.App;

namespace Client.Common.Behaviours;

/// <summary>Relays animation events as messages through MsgManager.</summary>
sealed class ZVCSharpAnimatorEvent : AnimatorEventRelay
{
    protected override void Relay(string key, string controller, string event_id) =>
        MsgManager.Broadcast(key, new Hashtable { ["event_name"] = controller, ["event_id"] = event_id });
}
