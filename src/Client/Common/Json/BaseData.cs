namespace Client.Common.Json;

/// A record that BaseDataUtil can fill from JSON. Its text form is the JSON that it is written as.
interface BaseData
{
    /// Whether the value was one for this record.
    bool TryParse(JSONObject? json);
}
