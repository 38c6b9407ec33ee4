namespace ZorvGame;

/// <summary>Moves the marches on the world map. There are none yet.</summary>
sealed class ArmyMoveMgr
{
    public static ArmyMoveMgr Instance { get; } = new();

    public void Update() { }
}
