namespace Client.Common.Json;

/// <summary>A record that BaseDataUtil can fill from JSON. Its ToString must return its JSON form.</summary>
interface BaseData
{
    /// <summary>Fills the record from the JSON value. Returns false if the value doesn't fit.</summary>
    bool TryParse(JSONObject? json);
}
