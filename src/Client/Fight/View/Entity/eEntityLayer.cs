namespace ZorvGame;

/// <summary>The engine layers that the fight game uses.</summary>
enum eEntityLayer
{
    eEL_Default = 0,
    eEL_UI = 5,
    eEL_Effect = 10,
    eEL_Sound,
    eEL_Static,
    eEL_Dynamic,
    eEL_Floor,
    eEL_Photo,
    eEL_Timeline1,
    eEL_Timeline2,
    eMainCity,
}
