using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The server's copy of a connection's common header or extra info. It arrives in full once and then as changes; a version number reveals a
/// missed change.
/// </summary>
sealed class HeaderBook
{
    /// <summary>In characters. Clients send some hundred; without a limit, each connection could take up gigabytes.</summary>
    const int Longest = 32_768;

    Parser _parser;
    Node? _members;
    int _version;
    int _length;                                 // of the whole and of the changes since

    /// <summary>How the last update arrived (whole, same or changes) and its version, for the log.</summary>
    public string Told { get; private set; } = "";

    /// <summary>All members, with their last values.</summary>
    public Node Members => _members ?? Node.empty;

    /// <summary>Applies an update. Returns false if the client must resend the full header.</summary>
    public bool Take(string text, int incrementFlag, int version)
    {
        var kind = incrementFlag switch
        {
            0 => "whole",
            _ when text == "" => "same",
            _ => "changes",
        };
        Told = $"{kind,-5}  v{version}";
        if (incrementFlag == 0 && text.Length > Longest)
            throw new InvalidDataException($"a request's header has {text.Length} characters, and {Longest} are the most");
        _length = incrementFlag == 0 ? text.Length : _length + text.Length;
        if (_length > Longest) _members = null;  // too many changes: the client sends the whole again
        if (incrementFlag == 0)
        {
            _members = _parser.Load(text);
            _version = version;
            return true;
        }
        if (_members == null || version != (text == "" ? _version : _version + 1)) return false;
        _version = version;
        if (text == "" || _parser.Load(text) is not { } changes) return true;
        if (!_members.IsTable()) _members = Node.NewTable();
        foreach (var (name, value) in changes.AsTable()) _members[name] = value;
        return true;
    }
}
