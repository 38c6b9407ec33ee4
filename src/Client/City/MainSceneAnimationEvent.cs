using Client.App;
using Client.Common;
using Client.Common.Json;
using Engine.Objects;

namespace Client.City;

/// <summary>Passes the events of the city's animation clips on to the scripts.</summary>
sealed class MainSceneAnimationEvent : Behaviour
{
    /// <summary>Only stored; scripts still set it.</summary>
    public static Callback<string, string, string>? AnimAction { get; private set; }

    public static void SetAnimCallback(Callback<string, string, string>? func) => AnimAction = func;

    public void TriggerEvent(string event_id)
    {
        var message = new JSONObject(JSONObject.Type.OBJECT);
        message.AddField("event_id", JSONObject.StringJson(event_id));
        message.AddField("event_name", "cg_animation");
        MsgManager.BroadcastToLua(MsgHelper.Action("MainCity", "action_anim_event"), message.print()!);
    }
}
