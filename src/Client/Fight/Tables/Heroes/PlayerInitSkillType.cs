/*
 * Tells starting skills apart by kind; PlayerInitSkillCsvInfo.Fits filters slots by it.
 */
namespace ZorvGame;

enum PlayerInitSkillType { Normal, AttrSkill, BuffAddWithBorn, BuffAddWithStartFight, TPSSkill, CardSKill }
