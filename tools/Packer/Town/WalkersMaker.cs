using System.Text.Json;
using System.Text.Json.Nodes;
using Client.Tools.Editors.Paths;
using Packer.Making;

namespace Packer.Town;

/// <summary>
/// Turns NAME.walkers.json into NAME.json, the configuration of the flat city's walkers. The source is a MainCityPeopleConfig whose
/// "scene" names a file of the path editor for each scene.
/// </summary>
static class WalkersMaker
{
    public const string Ending = ".walkers.json";

    static readonly JsonSerializerOptions s_source =
        new(JsonSerializerDefaults.Web) { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>The client's field names are in lower case already; the policy turns a vector's "X" into "x".</summary>
    static readonly JsonSerializerOptions s_result = new() { IncludeFields = true, PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    public static void Make(Job job)
    {
        var config = RecipeFile.Read<JsonObject>(job.Source);
        var scenes = config["scene"].Deserialize<SceneSource[]>(s_source) ?? throw new FormatException("it needs a list \"scene\"");
        config["scene"] = JsonSerializer.SerializeToNode(
            scenes.Select(scene => WalkerGraph.Of(scene.Id, ReadGraph(job.Uses(scene.Graph)), scene.Entrances).ToScene()), s_result);
        job.Write(job.Stem + ".json", JsonSerializer.SerializeToUtf8Bytes(config));
    }

    static PathGraphFile ReadGraph(string file) => SourceErrors.Naming(file, () => PathGraphFile.Parse(File.ReadAllText(file)));

    /// <param name="Graph">A path from the source's folder.</param>
    /// <param name="Entrances">A position for each building id.</param>
    sealed record SceneSource(int Id, string Graph, Dictionary<int, float[]> Entrances);
}
