/*
 * Gives the values of SkillCsvInfo.TargetingLogic.
 */
namespace ZorvGame;

/// <summary>Whom a skill affects.</summary>
enum TargetType
{
    Target_Invalid,
    Target_Self,
    Target_AeAroundSelf,
    Target_SpecificUnit,
    Target_AeAroundUnit,
    Target_AeAroundPosition,
    Target_MinHPPlayer,
    /// <summary>
    /// The numbering jumps from 6 to 9 here; 7 and 8 have no name.
    /// </summary>
    Target_All = 9,
    NearestFrontRowHero = 10,
}
