using System.Numerics;
using System.Text.Json;
using Client.Common;
using Client.Diagnostics;
using Client.Resources.Pools;
using Engine.Content;
using Engine.Objects;

namespace Client.City.Paths.Graphs;

/// <summary>
/// Finds routes inside buildings for scripts. Building n has the graph "graph_n". The object or one below it needs a PathAgent.
/// </summary>
sealed class BuildingPathFinding : Behaviour
{
    const string Folder = "ui/scene/maincity/building_pathfinding/";

    static BuildingPathFinding? _instance;

    readonly HashSet<int> _loadedBuildings = [];
    PathAgent _seeker = null!;

    /// <summary>
    /// Takes world positions. The callback gets the route in the next frame, or an empty list at once if the building has no graph.
    /// Without a component in the scene, the request is ignored.
    /// </summary>
    public static void StartPath(int buildingId, Vector3 startPoint, Vector3 endPoint, Callback<List<Vector3>>? endCallback)
    {
        if (_instance == null) return;
        if (_instance.CheckBuildingIdGraphInited(buildingId))
            _instance._seeker.StartPath(GraphName(buildingId), startPoint, endPoint, endCallback);
        else endCallback?.Invoke([]);
    }

    protected override void Awake()
    {
        _seeker = Util.GetOneWidget<PathAgent>(Transform)
            ?? throw new InvalidOperationException($"{SceneObject.Path} needs a PathAgent on it or below it");
        _instance = this;
    }

    static string GraphName(int buildingId) => $"graph_{buildingId}";

    bool CheckBuildingIdGraphInited(int buildingId)
    {
        if (_loadedBuildings.Contains(buildingId)) return true;
        var name = GraphName(buildingId);
        if (ResMgr.Load(POOL_TYPE.CommonAsset, "ui", Folder + name, null, is_syn: true) is not TextAsset file)
        {
            Debuger.LogError("--->>>该建筑没有对应的寻路数据： " + buildingId);
            return false;
        }
        try
        {
            var graph = new PathGraph(file.Text);
            PathAgent.AddGraph(graph.Name == name ? graph : throw new JsonException($"Its \"name\" must be {name}, not {graph.Name}"));
            return _loadedBuildings.Add(buildingId);
        }
        catch (JsonException e)
        {
            Debuger.LogError($"The graph {Folder}{name} is broken: {e.Message}");
            return false;
        }
    }
}
