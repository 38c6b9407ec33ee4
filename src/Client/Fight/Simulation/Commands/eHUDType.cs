/*
 * Numbers the floating-text styles in two runs, 0 to 9 and 101 to 105, so Max is 106 and no count
 * of them.
 */
namespace ZorvGame;

/// <summary>The styles of floating texts.</summary>
enum eHUDType
{
    NONE,
    FIGHT_ADDBLOOD,
    FIGHT_HARM,
    HERO_ONHIT,
    ENEMY_ONHIT,
    ENEMY_ONCRIT,
    ENEMY_DIZZY,
    ENEMY_SLIENT,
    ENEMY_HEADSHOOT,
    Buff_Effect,
    PVP_FIGHT_ADDBLOOD = 101,
    PVP_FIGHT_HARM,
    PVP_HERO_ONHIT,
    PVP_ENEMY_ONHIT,
    PVP_ENEMY_ONCRIT,
    Max,
}
