using System.Numerics;

namespace Client.City.Walkers;

/// <summary>Picks the next of a scene's ready-made routes for a walker. It searches nothing. Points are numbered from 1.</summary>
sealed class PathFinder
{
    /// <summary>The two sides of the railway.</summary>
    public enum EnumArea { Left, Right }

    const int MostDraws = 31;

    readonly List<Vector3> point_pos;
    readonly List<List<int>> path_list;
    readonly Dictionary<int, List<int>> point_idx_2_path_idx = [];
    readonly Dictionary<int, int> build_pos_id_to_point_idx = [];

    /// <summary>For each entrance, whether its building is open.</summary>
    readonly Dictionary<int, bool> building_point_idx = [];

    /// <summary>The route that each walker is on.</summary>
    readonly Dictionary<int, int> instance_id_2_path_idx = [];

    readonly List<int> _buildingRoutes = [], _freeRoutes = [];

    /// <summary>Throws an InvalidDataException that names the first mistake.</summary>
    public PathFinder(SceneConfig scene)
    {
        point_pos = [.. scene.vertex_list];
        path_list = [.. scene.total_path_list.Select(route => route?.path ?? [])];
        foreach (var (number, route) in path_list.Index())
            Check(route.Count >= 2 && route.All(IsPoint), $"route {number} needs two or more points from 1 to {point_pos.Count}");
        foreach (var entrance in scene.build_pos_point_idx)
            Check(entrance != null && IsPoint(entrance.point_idx) && build_pos_id_to_point_idx.TryAdd(entrance.build_id, entrance.point_idx)
                && building_point_idx.TryAdd(entrance.point_idx, true),
                $"the entrance of building {entrance?.build_id} is no point, or its id or point is repeated");
        foreach (var start in scene.point_idx_path_idx_list)
            Check(start != null && start.path_idx_list.All(route => (uint)route < path_list.Count)
                && point_idx_2_path_idx.TryAdd(start.point_idx, start.path_idx_list),
                $"point {start?.point_idx} is repeated, or lists a route that doesn't exist");

        bool IsPoint(int number) => number >= 1 && number <= point_pos.Count;

        void Check(bool isSound, string mistake)
        {
            if (!isSound) throw new InvalidDataException($"In scene {scene.id}, {mistake}");
        }
    }

    /// <summary>A point's side is fixed by its number, in every scene.</summary>
    public static EnumArea JudgeArea(int pointIdx) =>
        pointIdx is >= 1 and <= 10 or >= 16 and <= 20 or 22 or >= 24 and <= 41 ? EnumArea.Left : EnumArea.Right;

    /// <summary>The point of a building's entrance; null for an unknown building.</summary>
    public int? EntranceOf(int buildPosId) => build_pos_id_to_point_idx.TryGetValue(buildPosId, out var point) ? point : null;

    /// <summary>Opens these buildings and closes all others.</summary>
    public void SetAvailableBuildingList(List<int> build_pos_list)
    {
        foreach (var (building, point) in build_pos_id_to_point_idx) building_point_idx[point] = build_pos_list.Contains(building);
    }

    /// <summary>
    /// Picks a route from currentIdx and notes the walker on it. Best is one into an open building, if that is wanted; next one that is
    /// free and doesn't lead back to lastIdx; last any that stays on its side of the railway. Empty if no route starts at the point.
    /// </summary>
    /// <param name="newLastIdx">The route's last point; 1 without a route.</param>
    public Vector3[] GetPathList(int instanceId, int currentIdx, int lastIdx, bool find_build_point, out bool find_build_point_success,
        out int newLastIdx)
    {
        RemoveObjOccupyPath(instanceId);
        find_build_point_success = false;
        newLastIdx = 1;
        if (point_idx_2_path_idx.GetValueOrDefault(currentIdx) is not { Count: > 0 } routes) return [];

        _buildingRoutes.Clear();
        _freeRoutes.Clear();
        foreach (var route in routes)
        {
            if (IsBarred(route, currentIdx)) continue;
            var end = path_list[route][^1];
            if (building_point_idx.GetValueOrDefault(end)) _buildingRoutes.Add(route);
            else if (end != lastIdx && !instance_id_2_path_idx.ContainsValue(route)) _freeRoutes.Add(route);
        }
        find_build_point_success = find_build_point && _buildingRoutes.Count > 0;
        int chosen;
        if (find_build_point_success) chosen = CityRandom.Pick(_buildingRoutes);
        else if (_freeRoutes.Count > 0) chosen = CityRandom.Pick(_freeRoutes);
        else chosen = LastResort(routes, currentIdx);
        newLastIdx = path_list[chosen][^1];
        SetObjOccupyPath(instanceId, chosen);
        return [.. path_list[chosen].Select(point => point_pos[point - 1])];
    }

    public void SetObjOccupyPath(int instanceId, int path_idx) => instance_id_2_path_idx[instanceId] = path_idx;

    public void RemoveObjOccupyPath(int instanceId) => instance_id_2_path_idx.Remove(instanceId);

    public void Clear() => instance_id_2_path_idx.Clear();

    int LastResort(List<int> routes, int from)
    {
        for (var draws = 0; draws < MostDraws; draws++)
        {
            var route = CityRandom.Pick(routes);
            if (!IsBarred(route, from)) return route;
        }
        return routes[0];
    }

    /// <summary>Whether the route crosses the railway while that is forbidden.</summary>
    bool IsBarred(int route, int from) => !MainCityPeopleManager.s_can_cross_train
        && path_list[route].Exists(point => JudgeArea(point) != JudgeArea(from));
}
