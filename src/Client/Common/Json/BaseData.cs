namespace Client.Common.Json;

/// <summary>A record that BaseDataUtil can fill from JSON. Its text form is the JSON that it is written as.</summary>
interface BaseData
{
    /// <summary>Whether the value was one for this record.</summary>
    bool TryParse(JSONObject? json);
}
