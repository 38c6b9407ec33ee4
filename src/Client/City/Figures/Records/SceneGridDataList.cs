using System.Numerics;

namespace Client.City.Figures.Records;

/// <summary>All sub-scenes, each with its centre. Only scripts use this record.</summary>
sealed class SceneGridDataList
{
    public List<SceneGridData> subcene_list = [];
    public List<Vector3> subscene_central_pos_list = [];
}
