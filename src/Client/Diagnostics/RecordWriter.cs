using System.Globalization;
using System.Text;
using System.Text.Json;
using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Data;
using Client.Script;
using Engine;
using Protocol.Ciphers;

namespace Client.Diagnostics;

/// <summary>
/// Builds behaviour records: a JSON object whose enciphered "body" tells server, user, device and time, and then the content. Each channel
/// has its own writer, because each counts its records per second. Main thread only.
/// </summary>
sealed class RecordWriter
{
    const string Start = "{\"headers\":\"{}\",\"body\":\"", End = "\"}";

    readonly StringBuilder _body = new(5120);
    long m_last_time = long.MinValue;
    int m_cb_count;

    /// <param name="parameters">The text of a JSON object, whose members are added to the record; or null.</param>
    /// <param name="deviceOnly">Whether the player's ids are left at 0.</param>
    /// <param name="place">For records of the logging library: the run's id, and the record's number among those of its type.</param>
    public string Write(string? type, string? content, string? parameters, bool deviceOnly, (string Run, int Index)? place = null)
    {
        WriteCommon(_body.Clear().Append('{'), deviceOnly, withAddress: place == null);
        if (place != null) Text(_body, "cb_prefix", place.Value.Run);
        Text(_body, "log_type", Secrets.Masked(type));
        if (place != null) ZVUtil.AddJsonInt(_body, "cb_index", place.Value.Index);
        Text(_body, "operate", Secrets.Masked(content));
        if (MembersOf(parameters) is { IsEmpty: false } members) _body.Append(members);
        else _body.Length--;
        CryptCompress.EncryptUrl(_body.Append('}').ToString(), out var body);
        return Start + body + End;
    }

    /// <summary>Appends the members that all records begin with, each followed by a comma.</summary>
    public void WriteCommon(StringBuilder into, bool deviceOnly, bool withAddress)
    {
        var now = TimerManager.GameTime;
        if (now > m_last_time)
        {
            m_cb_count = 0;
            m_last_time = now;
        }
        else m_cb_count++;
        ZVUtil.AddJsonInt(into, "ksid", deviceOnly ? 0 : UtilUserData.GetKindomId());
        ZVUtil.AddJsonInt(into, "active_sid", deviceOnly ? 0 : UtilUserData.GetServerId());
        ZVUtil.AddJsonInt(into, "uid", deviceOnly ? 0 : UtilUserData.GetUserId());
        ZVUtil.AddJsonInt(into, "aid", deviceOnly ? 0 : UtilUserData.GetAllianceId());
        ZVUtil.AddJsonLong(into, "timestamp", now);
        Text(into, "did", Util.GetAdvertiseId());
        Text(into, "os", Util.GetOS());
        Text(into, "device", Util.GetDevice());
        Text(into, "app_id", Const.APP_ID);
        into.Append(CultureInfo.InvariantCulture, $"\"client_version\":\"{Const.CLIENT_VERSION}\",");
        Text(into, "platform", Util.GetPlatform());
        Text(into, "app_version", Host.Version);
        if (withAddress) Text(into, "ip", UtilUserData.ip);
        Text(into, "meta_ver", string.IsNullOrEmpty(SvrMetaManager.MetaVersion) ? "1.0.0" : SvrMetaManager.MetaVersion);
        into.Append(CultureInfo.InvariantCulture, $"\"cb_count\":\"{m_cb_count:D3}\",");
    }

    /// <summary>Appends a text member and a comma. Null gives an empty text.</summary>
    public static void Text(StringBuilder into, string name, string? value) => ZVUtil.AddJsonStringBetter(into, name, value ?? "");

    /// <summary>What stands between the braces of a JSON object. Any other text would spoil the whole upload, and gives nothing.</summary>
    static ReadOnlySpan<char> MembersOf(string? parameters)
    {
        if (string.IsNullOrEmpty(parameters)) return default;
        parameters = Secrets.Masked(parameters);
        try
        {
            using var json = JsonDocument.Parse(parameters);
            if (json.RootElement.ValueKind == JsonValueKind.Object) return parameters.AsSpan().Trim()[1..^1].Trim();
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
        }
        Debuger.LogWarning("A behaviour record goes without its parameters, which are no JSON object: " + parameters);
        return default;
    }
}
