/*
 * Tells whether the numbers in an AttrSkillCsvInfo row are plain values or percentages.
 */
namespace ZorvGame;

enum AttrEffectType { Value, Percent }
