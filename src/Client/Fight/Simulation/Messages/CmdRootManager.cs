namespace ZorvGame;

/// <summary>The root of management messages, none of which the client decodes.</summary>
sealed class CmdRootManager : CmdRootBase
{
    public static CmdRootManager Instance { get; } = new();

    public override int GetRootId() => 1;

    public override NetMessage? ByteToNetMessage(JGameStream stream) => null;
}
