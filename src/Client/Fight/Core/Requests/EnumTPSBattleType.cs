/*
 * Tells apart battles of the main city, world map and PVP.
 */
namespace ZorvGame;

enum EnumTPSBattleType { MainCity, WorldMap, PVP }
