using Protocol.Frames;
using static Protocol.Frames.PackageType;

namespace DevServer.Game;

/// <summary>Unsolicited messages. They go to every client that has sent a request.</summary>
partial class GameServer
{
    /// <summary>Sends the tables as a data push.</summary>
    public void Push(params string[] tables) => Tell(CLIENT__DATA_PUSH_RSP, 0, tables);

    /// <summary>Sends the tables as an unsolicited command response.</summary>
    public void SendUnasked(params string[] tables) => Tell(CLIENT__COMMAND_RSP, 1, tables);

    /// <summary>Tells the clients to request their tables again: all of them, or only the changed ones.</summary>
    public void AskRefresh(bool all) => Tell(all ? CLIENT__ALL_REFRESH_RSP : CLIENT__INC_REFRESH_RSP, 0, []);

    void Tell(PackageType type, uint number, string[] tables)
    {
        lock (_gate)
            foreach (var connection in _connections)
                if (connection.Player is { } player) Send(connection, Respond(player, Answer.Tables(tables), type, number));
    }
}
