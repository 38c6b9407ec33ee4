using System.Numerics;

namespace Client.City.Walkers;

/// <summary>The walkers' graph of one city scene, with all of its routes. Points are numbered from 1, routes from 0.</summary>
sealed class SceneConfig
{
    /// <summary>A building's entrance.</summary>
    public sealed class BuildPosId
    {
        public int build_id, point_idx;
    }

    public sealed class PeoplePathEdge
    {
        public int from, to;
    }

    public sealed class PeoplePath
    {
        public List<int> path = [];
    }

    /// <summary>The routes that start at a point.</summary>
    public sealed class PointPathList
    {
        public int point_idx;
        public List<int> path_idx_list = [];
    }

    public int id;
    public List<BuildPosId> build_pos_point_idx = [];
    public List<Vector3> vertex_list = [];

    /// <summary>Kept for tools. The client doesn't read it.</summary>
    public List<PeoplePathEdge> edge_list = [];

    public List<PeoplePath> total_path_list = [];
    public List<PointPathList> point_idx_path_idx_list = [];
}
