using Engine;

namespace Client.Services;

/// <summary>What the adapters of outside services do in place of calling a service, which would need an account and a phone's libraries.</summary>
static class StandIn
{
    /// <summary>Logs the call. Leave tokens and receipts out of the text.</summary>
    public static void Note(string call) => Log.Info("services", call);
}
