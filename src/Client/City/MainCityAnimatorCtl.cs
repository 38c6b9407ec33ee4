using Client.App;
using Engine.Animating;
using Engine.Objects;

namespace Client.City;

/// <summary>Tells the scripts when one of the city's animations has ended. The clips' events call these methods by name.</summary>
sealed class MainCityAnimatorCtl : Behaviour
{
    public void NearToFarOver() => Tell("action_near_to_far_over");

    public void FarToNearOver() => Tell("action_far_to_near_over");

    public void TimeAgeOVer() => Tell("action_time_age_over");

    public void DestroyAnimator() => Get<Animator>()?.Destroy();

    static void Tell(string action) => MsgManager.BroadcastToLua(MsgHelper.Action("MainCity", action), "nothing");
}
