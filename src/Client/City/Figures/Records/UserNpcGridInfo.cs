namespace Client.City.Figures.Records;

/// <summary>A change to the walls of a walk grid.</summary>
sealed class UserNpcGridInfo
{
    public List<UserGrid> grid_id_list = [];
}
