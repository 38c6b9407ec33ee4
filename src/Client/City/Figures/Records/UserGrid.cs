namespace Client.City.Figures.Records;

/// <summary>The new state of one cell.</summary>
sealed class UserGrid
{
    public int id;

    /// <summary>0 makes the cell a wall.</summary>
    public int status;
}
