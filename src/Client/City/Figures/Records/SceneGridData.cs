namespace Client.City.Figures.Records;

/// <summary>The cells of one sub-scene. Only scripts use this record.</summary>
sealed class SceneGridData
{
    public int subscene_id;
    public List<SceneGrid> grid_list = [];
}
