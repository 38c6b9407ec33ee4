namespace Client.WorldMap.Marches;

enum EnumMoveType
{
    /// <summary>Each soldier walks towards its own place in the formation.</summary>
    SoldierMove,

    /// <summary>The soldiers' root is carried with the centre. They walk by themselves only while the army turns.</summary>
    CenterMove,
}
