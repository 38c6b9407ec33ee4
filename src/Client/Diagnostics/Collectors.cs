using Client.App;
using Protocol;

namespace Client.Diagnostics;

/// <summary>Where the channels send to. An empty address switches its channel off, and all are empty until Use is called.</summary>
static class Collectors
{
    public const string ReleasePath = "/access/cblog-main-prod", DevelopmentPath = "/access/cblog-all-dev";

    static volatile bool s_mustWait;

    public static string BehaviourRelease { get; private set; } = "";
    public static string BehaviourDevelopment { get; private set; } = "";
    public static string Reports { get; private set; } = "";
    public static string EventHost { get; private set; } = "";
    public static int EventPort { get; private set; }

    /// <summary>
    /// Whether reports wait in the client, since the player hasn't agreed to the privacy notice yet. Once he has, they go out in their
    /// order, and tell the times at which they were written. Set by the main thread, and read by all.
    /// </summary>
    public static bool MustWait
    {
        get => s_mustWait;
        set => s_mustWait = value;
    }

    /// <summary>The behaviour collector of this kind of build.</summary>
    public static string Behaviour => Const.IS_RELEASE ? BehaviourRelease : BehaviourDevelopment;

    /// <summary>Takes the deployment's addresses.</summary>
    /// <param name="web">A server that takes the place of the HTTP collectors, or null.</param>
    /// <param name="eventPort">Another port of the event collector, or null.</param>
    public static void Use(string? web, int? eventPort)
    {
        var addresses = Deployment.Current.Addresses;
        BehaviourRelease = Join(addresses.BehaviourRelease, ReleasePath);
        BehaviourDevelopment = Join(addresses.BehaviourDevelopment, DevelopmentPath);
        Reports = Join(addresses.Reports, "/reports");
        EventHost = addresses.Events;
        EventPort = eventPort ?? addresses.EventPort;

        string Join(string server, string path) => server == "" ? "" : (web ?? server).TrimEnd('/') + path;
    }
}
