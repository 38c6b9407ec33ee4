using System.Text.Json;
using Client.Common.Json;
using Engine;
using Engine.Content;

namespace Client.WorldMap.Cells;

/// <summary>Reads the map's JSON files for compiled code.</summary>
static class MapFile
{
    /// <summary>Null unless the file holds a JSON object. A file that is there but broken is also an error in the log.</summary>
    public static JSONObject? Read(string name)
    {
        var text = ZVMapUtil.GetMapDataText(name);
        if (text == "") return null;
        try
        {
            // The client's own parser would take the first half of a cut file.
            using var strict = JsonDocument.Parse(text);
            return strict.RootElement.ValueKind == JsonValueKind.Object
                ? new JSONObject(text)
                : throw new JsonException("An object is needed, { }");
        }
        catch (JsonException e)
        {
            Log.Error("map", $"The map file '{name}.txt' is broken: {JsonMistake.Describe(e)}");
            return null;
        }
    }
}
