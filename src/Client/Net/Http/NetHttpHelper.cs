using Engine.Objects;

namespace Client.Net.Http;

/// <summary>Runs NetHttp's routines, and looks up the player's public IP address every five minutes.</summary>
sealed class NetHttpHelper : Behaviour
{
    protected override void FirstStep()
    {
        CancelCalls(nameof(StartGetIp));
        CallLater(nameof(StartGetIp), 0, 300);
    }

    void StartGetIp() => StartRoutine(NetHttp.SendUrlReq());

    protected override void Step()
    {
        if (NetHttp.IsWaiting) StartRoutine(NetHttp.SendRequest());
    }

    public void StopAll() => StopRoutines();
}
