using Client.Common.Json;

namespace Client.Services.Social;

/// <summary>
/// A value in one of the social network's JSON answers. Whatever is missing or of another kind reads as null or as empty.
/// </summary>
readonly struct SocialAnswer
{
    readonly JSONObject? _json;

    public SocialAnswer(string? raw) : this(raw?.TrimStart().StartsWith('{') == true ? new JSONObject(raw) : null, raw) { }

    SocialAnswer(JSONObject? json, string? raw) => (_json, Raw) = (json, raw);

    /// <summary>The whole answer to which this value belongs.</summary>
    public string? Raw { get; }

    public bool Exists => _json != null;

    public bool IsObject => _json is { IsTable: true };

    public bool HasKeys => IsObject && _json!.keys_count > 0;

    public string? Text => _json is { IsString: true } ? _json.AsString : null;

    public List<SocialAnswer> Items
    {
        get
        {
            var raw = Raw;
            return _json is { IsArray: true } ? [.. _json.AsArray.Select(node => new SocialAnswer(new JSONObject(node), raw))] : [];
        }
    }

    public SocialAnswer this[string key] => new(IsObject ? _json![key] : null, Raw);

    /// <summary>Logs what is wrong, with the whole answer.</summary>
    public void Complain(string problem, string link = " , ") => SocialLog.Error($"{problem}{link}result : {Raw}");

    /// <summary>Reads this value as a picture, {"data": {"url": …}}.</summary>
    public string? DecodePictureUrl()
    {
        if (!this["data"].Exists) SocialLog.Error("the data of picture is not exist");
        else if (!this["data"].IsObject) SocialLog.Error("the data is a null value");
        else if (!this["data"]["url"].Exists) SocialLog.Error("the url of picture is not exist");
        return this["data"]["url"].Text;
    }
}
