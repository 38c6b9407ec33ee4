using Client.Common.Json;

namespace Client.Net;

/// <summary>
/// A JSON header as the server knows it. Goes out whole after each connect and login, else only what has changed.
/// Its version grows with each change, so the server notices when it has missed one.
/// </summary>
sealed class SentHeader(string name)
{
    int _version;
    JSONObject? _sent;                           // every member ever sent, with its last value

    public bool NeedsWhole { get; set; }

    public void SkipVersion() => _version++;

    public void Clear() => (_sent, _version) = (null, 0);

    /// <summary>The text is empty when nothing has changed. The flag is 0 for a whole text, 1 for changes.</summary>
    public string Next(JSONObject now, bool whole, out int inc_flag, out int version)
    {
        string text;
        if (whole || NeedsWhole || _sent == null)
        {
            (inc_flag, text, NeedsWhole) = (0, now.ToString()!, false);
            _sent = new JSONObject(JSONObject.Type.OBJECT);
            if (now.IsTable) _sent.MergeTotalField(now);
        }
        else (inc_flag, text) = (1, TakeChanges(_sent, now));
        version = text == "" ? _version : ++_version;
        RequestLog.Warn($"[NetSocketProtocol Package] inc_flag:{inc_flag} version:{version} {name}:", text);
        return text;
    }

    /// <summary>Brings the sent one up to date. Members that are gone stay in it: the server doesn't hear of that.</summary>
    static string TakeChanges(JSONObject sent, JSONObject now)
    {
        if (!now.IsTable) return "";
        JSONObject? changes = null;
        foreach (var (key, value) in now.AsTable)
        {
            if (sent.AsTable.TryGetValue(key, out var old) && old.ValueEquals(value)) continue;
            changes ??= new JSONObject(JSONObject.Type.OBJECT);
            changes.AsTable[key] = sent.AsTable[key] = value;
        }
        return changes?.ToString() ?? "";
    }
}
