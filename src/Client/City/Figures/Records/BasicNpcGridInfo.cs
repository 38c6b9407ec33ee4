namespace Client.City.Figures.Records;

/// <summary>The description of a square walk grid.</summary>
sealed class BasicNpcGridInfo
{
    public int size;
    public List<SceneGrid> grid_id_2_coord_list = [];
}
