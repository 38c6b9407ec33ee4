using Client.Common.Json;

namespace Client.Net;

/// <summary>
/// Tracks what the server knows of a JSON header. The header is sent in full after each connect and login; otherwise only changed members
/// are sent. Each change increments the version, so that the server can detect a missed one.
/// </summary>
sealed class SentHeader(string name)
{
    int _version;
    JSONObject? _sent;                           // every member ever sent, with its last value

    public bool NeedsWhole { get; set; }

    public void SkipVersion() => _version++;

    public void Clear()
    {
        _sent = null;
        _version = 0;
    }

    /// <summary>Returns the text to send, or "" if nothing has changed. inc_flag is 0 for the full header and 1 for changes only.</summary>
    public string Next(JSONObject now, bool whole, out int inc_flag, out int version)
    {
        string text;
        if (whole || NeedsWhole || _sent == null)
        {
            inc_flag = 0;
            text = now.ToString()!;
            NeedsWhole = false;
            _sent = new JSONObject(JSONObject.Type.OBJECT);
            if (now.IsTable) _sent.MergeTotalField(now);
        }
        else
        {
            inc_flag = 1;
            text = TakeChanges(_sent, now);
        }
        version = text == "" ? _version : ++_version;
        RequestLog.Warn($"[NetSocketProtocol Package] inc_flag:{inc_flag} version:{version} {name}:", text);
        return text;
    }

    /// <summary>Returns the changed members as JSON and records them as sent. Removed members are not reported to the server.</summary>
    static string TakeChanges(JSONObject sent, JSONObject now)
    {
        if (!now.IsTable) return "";
        JSONObject? changes = null;
        foreach (var (key, value) in now.AsTable)
        {
            if (sent.AsTable.TryGetValue(key, out var old) && old.ValueEquals(value)) continue;
            changes ??= new JSONObject(JSONObject.Type.OBJECT);
            changes.AsTable[key] = value;
            sent.AsTable[key] = value;
        }
        return changes?.ToString() ?? "";
    }
}
