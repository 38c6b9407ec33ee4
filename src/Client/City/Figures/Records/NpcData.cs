namespace Client.City.Figures.Records;

/// <summary>A record for scripts. The client reads none.</summary>
sealed class NpcData
{
    public int id, type_id;
    public bool on_march;

    /// <param name="_stage">Not used; scripts still pass it.</param>
    public NpcData(int dragonId, int typeId, bool onMarch, int _stage)
    {
        id = dragonId;
        type_id = typeId;
        on_march = onMarch;
    }
}
