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

    /// <summary>Those of the client's tables that are no longer as they were sent.</summary>
    string[] EditedTables(Connection connection) => connection.Player is not { } player ? []
        : [.. connection.Tables.Keys.Where(name => _tables.IsFromFile(name)
            && !connection.Tables[name].AsSpan().SequenceEqual(KeyOf(_tables.Read(name, player))))];

    void Tell(PackageType type, uint number, string[] tables)
    {
        lock (_gate)
            foreach (var connection in _connections)
                if (connection.Player is { } player) Send(connection, "a message", Respond(player, Answer.Tables(tables), type, number));
    }
}
