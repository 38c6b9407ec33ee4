/*
 * Gives the values of SkillShowCsvData.showType; 4 and 5 have no name.
 */
namespace ZorvGame;

enum eSkillShowType { Default = 0, SingleBullet = 1, MultiBullet = 2, Area = 3, Curve = 6, DelayBullet = 7 }
