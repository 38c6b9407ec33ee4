/*
 * Gives the values of SkillCsvInfo.Type, numbered by position from 0.
 */
namespace ZorvGame;

enum emSkillType { Type_Invalid, Type_Charge, Type_Channel, Type_Launch, Type_Passive }
