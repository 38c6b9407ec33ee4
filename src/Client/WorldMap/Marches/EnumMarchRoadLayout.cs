namespace Client.WorldMap.Marches;

/// <summary>The kinds of formation. Only armies up to Crownded turn towards their way.</summary>
enum EnumMarchRoadLayout
{
    None = 0,
    Crownded = 3,
    Loose = 4,
    MoreLoose = 5,
    AttackCrownded = 103,
    SimpleMode = 1000,
    AttackSimpleMode = 1100,
}
