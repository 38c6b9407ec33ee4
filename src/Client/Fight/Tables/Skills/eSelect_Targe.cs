/*
 * Gives the values of SkillCsvInfo.ClickType, numbered by position from 0 to 11; a name inserted
 * midway would renumber those after it.
 */
namespace ZorvGame;

/// <summary>How a skill's target is selected.</summary>
enum eSelect_Targe
{
    Select_Invalid,
    Select_None,
    Select_Creature,
    Select_Pos,
    Select_Dir,
    Select_Self,
    Select_Player,
    Target_MinHPCreature,
    Target_MinDefCreature,
    Target_MaxDistanceCreature,
    Target_MaxAtkCreature,
    Target_MaxEnergyCreature,
}
