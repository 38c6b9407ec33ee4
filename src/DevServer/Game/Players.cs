using System.Text.Json;
using Engine;
using Engine.Content;
using Protocol.Files;
using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The server's players. With a folder, each is kept there as the file ID.json; without one, they last until the server stops.
/// </summary>
sealed class Players
{
    const uint FirstId = 1001;

    /// <summary>In characters. The game's own have 32.</summary>
    const int LongestDevice = 200;

    /// <summary>How many of those who have nothing to save yet are remembered.</summary>
    const int MostNewcomers = 1000;

    /// <summary>In older versions, raiders returned so many milliseconds after their defeat.</summary>
    const long OlderReturn = 600_000;

    readonly Dictionary<string, Player> _byDevice = [];
    readonly Dictionary<string, byte[]> _saved = [];        // each device's file after its last command that succeeded, but for "time"
    readonly Queue<string> _newcomers = [];                 // the devices that have come since the start, oldest first
    readonly TableFiles _files;
    readonly string? _folder;

    /// <summary>
    /// Reads the folder. Throws InvalidDataException for a damaged file without a sound spare copy, which is left as it is.
    /// </summary>
    public Players(string? folder, TableFiles files, Action<string> log)
    {
        _folder = folder;
        _files = files;
        if (!Directory.Exists(folder)) return;
        var spares = Folders.FilesIn(folder, "*.json" + SparedFile.SpareEnding)
            .Select(static spare => spare[..^SparedFile.SpareEnding.Length]);
        foreach (var file in Directory.GetFiles(folder, "*.json*")) Folders.MakePrivate(file);         // the device number is in it
        foreach (var path in Folders.FilesIn(folder, "*.json").Union(spares))
        {
            var bytes = SparedFile.Read(path, log)
                ?? throw new InvalidDataException($"{path} is missing, and its spare copy is damaged: delete that to begin a new game");
            var saved = Parse(bytes);
            if (!uint.TryParse(Path.GetFileNameWithoutExtension(path), out var id) || saved is null || !saved["device"].IsString()
                || !saved["tables"].IsTable())
                throw new InvalidDataException($"{path} is no saved player: mend it, or delete it and its spare copy to begin a new game");
            _byDevice[saved.Text("device")] = new Player(id, files)
            {
                Tables = new(saved["tables"].AsTable()),
                Now = saved["time"].IsAny() ? saved["time"].AsLong() : LastDeed(saved["tables"]),
                Lead = saved["lead"].IsAny() ? saved["lead"].AsLong() : 0,
            };
            saved.Remove("time");
            _saved[saved.Text("device")] = new Printer().Bytes(saved)!;
        }
    }

    public IEnumerable<Player> All => _byDevice.Values;

    /// <summary>An unknown device gets a new player. He is forgotten if he does nothing while a thousand others come.</summary>
    public Player Of(string device)
    {
        if (_byDevice.TryGetValue(device, out var player)) return player;
        if (device.Length > LongestDevice)
            throw new InvalidDataException($"a device number has {device.Length} characters, and {LongestDevice} are the most");
        _newcomers.Enqueue(device);
        if (_newcomers.Count > MostNewcomers && _newcomers.Dequeue() is var oldest && !_saved.ContainsKey(oldest)) _byDevice.Remove(oldest);
        var id = _byDevice.Values.Select(known => known.Id + 1).DefaultIfEmpty(FirstId).Max();
        player = new Player(id, _files);
        _byDevice[device] = player;
        return player;
    }

    /// <summary>
    /// Call it after each command and before its answer goes out, so that no client sees progress that isn't saved. Throws an
    /// UnsavedException if the write fails.
    /// </summary>
    public void Save(string device)
    {
        var player = _byDevice[device];
        if (!player.Settle()) return;
        Node saved = new Dictionary<string, Node> { ["device"] = device, ["lead"] = player.Lead, ["tables"] = player.Tables };
        var bytes = new Printer().Bytes(saved)
            ?? throw new InvalidDataException("The command has stored a value that JSON can't hold, so it is undone");
        if (bytes.SequenceEqual(_saved.GetValueOrDefault(device))) return;
        saved["time"] = player.Now;
        try
        {
            if (_folder != null)
                SparedFile.Write(Path.Combine(Directory.CreateDirectory(_folder).FullName, $"{player.Id}.json"),
                    new Printer().Bytes(saved)!, isFenced: false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new UnsavedException($"The player {player.Id} can't be saved, so the command is undone: {error.Message}", error);
        }
        _saved[device] = bytes;
    }

    /// <summary>Takes back all that a failed command has changed.</summary>
    public void Undo(string device) =>
        _byDevice[device].Restore(_saved.TryGetValue(device, out var bytes) ? new(new Parser().Load(bytes)!["tables"].AsTable()) : []);

    /// <summary>
    /// The time of a player whom an older version has saved, without "time": when a store was last emptied, a camp beaten, or an upgrade or
    /// a march begun.
    /// </summary>
    static long LastDeed(Node node)
    {
        if (node.IsArray()) return node.AsArray().Select(LastDeed).DefaultIfEmpty().Max();
        if (!node.IsTable()) return 0;
        return node.AsTable().Select(static member => member.Key switch
        {
            "start" or "since" when member.Value.IsNumber() => member.Value.AsLong(),
            "returns" when member.Value.IsNumber() => member.Value.AsLong() - OlderReturn,
            _ => LastDeed(member.Value),
        }).DefaultIfEmpty().Max();
    }

    static Node? Parse(byte[] json)
    {
        try
        {
            var text = json.AsMemory(ByteOrderMark.End(json));
            JsonDocument.Parse(text).Dispose();      // validate first: the client's parser accepts truncated JSON
            return new Parser().Load(text.Span);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
