using Client.Common.Json;

namespace Client.Services.Social;

/// <summary>A value in one of the social network's JSON answers. Whatever is missing or of another kind reads as null or as empty.</summary>
readonly struct SocialAnswer
{
    readonly JSONObject? _json;
    readonly string? _raw;

    public SocialAnswer(string? raw) : this(raw?.TrimStart().StartsWith('{') == true ? new JSONObject(raw) : null, raw) { }

    SocialAnswer(JSONObject? json, string? raw) => (_json, _raw) = (json, raw);

    public bool Exists => _json != null;

    public string? Text => _json is { IsString: true } ? _json.AsString : null;

    public List<SocialAnswer> Items
    {
        get
        {
            var raw = _raw;
            return _json is { IsArray: true } ? [.. _json.AsArray.Select(node => new SocialAnswer(new JSONObject(node), raw))] : [];
        }
    }

    public SocialAnswer this[string key] => new(_json is { IsTable: true } ? _json[key] : null, _raw);

    /// <summary>Logs what is wrong, with the whole answer.</summary>
    public void Complain(string problem) => SocialLog.Error($"{problem} , result : {_raw}");

    /// <summary>Reads this value as a picture, {"data": {"url": …}}.</summary>
    public string? DecodePictureUrl()
    {
        if (!this["data"].Exists) SocialLog.Error("the data of picture is not exist");
        else if (!this["data"]["url"].Exists) SocialLog.Error("the url of picture is not exist");
        return this["data"]["url"].Text;
    }
}
