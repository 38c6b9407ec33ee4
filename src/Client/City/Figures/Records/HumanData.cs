namespace Client.City.Figures.Records;

/// <summary>A record for scripts. The client reads none.</summary>
sealed class HumanData
{
    public int id, type_id, scene_id;
    public bool on_march;
}
