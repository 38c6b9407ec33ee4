namespace ZorvGame;

// The level that runs on the map: its spawner, its shots and its end.
partial class CMap
{
    /// <summary>Sets the level up, at the control start.</summary>
    public void InitSpawn() { }

    /// <summary>Called by a real boss when he dies.</summary>
    public void OnBossDie(CMonster boss) { }

    /// <summary>Stops listening for the end of the level, when the map is destroyed.</summary>
    public void ClearSpawn() { }

    /// <summary>Steps the shots and then the spawner, at the end of each frame.</summary>
    void TickLevel(int frameIndex) { }
}
