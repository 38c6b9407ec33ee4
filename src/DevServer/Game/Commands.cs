using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using TinyJSON;

namespace DevServer.Game;

/// <summary>The server's commands. Each is either a function registered here or a file in content/server/commands.</summary>
public sealed class Commands
{
    static readonly JsonSerializerOptions s_strict =
        new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, ReadCommentHandling = JsonCommentHandling.Skip };

    readonly Dictionary<string, Func<Player, Node, Answer>> _functions = [];
    readonly string[] _folders;
    readonly ServerFiles _files;

    /// <param name="folders">The first that has a command's file counts.</param>
    public Commands(string[] folders, Action<string> log, ServerFiles? files = null)
    {
        _folders = folders;
        _files = files ?? new();

        // Commands with computed answers. A table that one changes becomes the player's own copy, which is saved:
        // player["city_building"][param.Text("id")]["lv"] = param.Int("lv"); return Answer.Tables("city_building");
        Add("login_get", (_, param) => param["list"] is var list && list.IsArray() && list.Count > 0
            ? Answer.Tables([.. list.AsArray().Select(name => name.AsString())])
            : ReadFile("login_get"));
        Add("operate_log", (player, param) =>
        {
            log($"player {player.Id} reports: {param.Text("content")}");
            return new Answer();
        });
        Mailbox.AddTo(this);
        Progress.AddTo(this);
        Battles.AddTo(this);
        Town.AddTo(this);
        Add("set_team", Team.Set);
    }

    /// <summary>Registers a command. Its function gets the player and the request's parameters.</summary>
    public void Add(string command, Func<Player, Node, Answer> answer) => _functions[command] = answer;

    public Answer Run(string command, Player player, Node param)
    {
        var answer = _functions.TryGetValue(command, out var function) ? function(player, param) : ReadFile(command);
        return answer.Code == 0 && Mailbox.Deliver(player, command, param) ? answer with { Pushed = [.. answer.Pushed, "mail"] } : answer;
    }

    /// <summary>Throws an InvalidDataException for the first file with a mistake.</summary>
    public void Check()
    {
        foreach (var path in _folders.SelectMany(_files.JsonIn))
            _ = ReadFile(Path.GetFileNameWithoutExtension(path));
    }

    Answer ReadFile(string command)
    {
        var path = TableFiles.IsName(command)
            ? _folders.Select(folder => Path.Combine(folder, command + ".json")).FirstOrDefault(_files.Exists)
            : null;
        if (path == null) return Answer.Error(Answer.NoSuchCommand, $"no command {command}: add content/server/commands/{command}.json");
        try
        {
            return JsonSerializer.Deserialize<Answer>(_files.ReadJson(path).Span, s_strict) ?? new Answer();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}: {JsonMistake.Describe(error)}", error);
        }
    }
}
