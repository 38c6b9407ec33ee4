using System.Collections;
using Client.App;
using Client.Common;
using Engine.Routines;
using Engine.Scenes;

namespace Client.Services;

/// <summary>Stand-in for the ad mediation service.</summary>
static class MaxSDKUtil
{
    public const int GdprRegion = 1;
    public const string BuildValue = "desktop000";

    /// <summary>The region that the service reports once it is ready.</summary>
    public static int UserGeography { get; set; }

    /// <summary>How long the stand-in takes to get ready.</summary>
    public static double StartSeconds { get; set; }

    public static void Init(Dictionary<string, string> extraParameters, Callback onReady)
    {
        StandIn.Note($"The ad service starts with {string.Join(", ", extraParameters)}");
        Scene.Find("Game")!.Get<GameMain>()!.StartRoutine(Start());

        IEnumerator Start()
        {
            yield return Wait.RealSeconds(StartSeconds);
            onReady();
        }
    }

    public static void SetUserId(string userId) => StandIn.Note($"The ad service's user is {userId}");

    public static void ShowMediationDebugger() => StandIn.Note("The ad service has no debugger here");
}
