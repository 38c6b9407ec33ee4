using Client.City.Ground;
using Client.WorldMap;
using Engine.Lua;

namespace Client.City;

/// <summary>What scripts see of the city, and the path line. They reach fog, sand and the drag line through the facade.</summary>
[LuaClasses(typeof(CityCellMgr), typeof(CityCellMgr.EnumCellStatus), typeof(CityCell), typeof(CityEditCell))]
[LuaClasses(typeof(RTSBattlePath), typeof(TextureOffsetAnimation))]
static partial class CityClasses;
