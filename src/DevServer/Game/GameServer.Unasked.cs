namespace DevServer.Game;

/// What the server says of its own accord, to everybody who has sent a request.
partial class GameServer
{
    const int Command = 2004, IncrementRefresh = 2014, FullRefresh = 2015;

    /// As a data push.
    public void Push(params string[] tables) => Tell(PushType, 0, tables);

    /// As an answer that nobody asked for.
    public void SendUnasked(params string[] tables) => Tell(Command, 1, tables);

    /// Has the clients ask for their tables, for all of them or for what has changed.
    public void AskRefresh(bool all) => Tell(all ? FullRefresh : IncrementRefresh, 0, []);

    void Tell(int type, uint number, string[] tables)
    {
        lock (_gate)
            foreach (var connection in _connections)
                if (connection.Player is { } player) Send(connection, Respond(player, Answer.Tables(tables), type, number));
    }
}
