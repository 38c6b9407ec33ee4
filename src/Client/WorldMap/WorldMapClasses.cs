using Client.WorldMap.Borders;
using Client.WorldMap.Cells;
using Client.WorldMap.Fog;
using Client.WorldMap.Marches;
using Client.WorldMap.Views;
using Engine.Lua;

namespace Client.WorldMap;

/// <summary>What scripts see of the world map.</summary>
[LuaClasses(typeof(ZVMapUtil), typeof(ZVSvrMapUtil), typeof(MarchMoveFootMaterials), typeof(DRAGON_FIGHT_STATUS), typeof(EnumWildArrow))]
[LuaClasses(typeof(ZVItemPool), typeof(MapItemPool))]
[LuaClasses(typeof(WorldMapFog), typeof(TwinColor), typeof(WorldMapFogNew), typeof(RhombusGridFog))]
[LuaClasses(typeof(FogExploreRange), typeof(FogNearTwinkle), typeof(ResourceRichnessRenderer))]
[LuaClasses(typeof(AllianceTerritoryBorderGenerator))]
[LuaClasses(typeof(ArmyMove), typeof(ArmyMoveMgr), typeof(EnumMoveType), typeof(EnumMarchRoadLayout), typeof(WorldMarchRoadUtil))]
[LuaClasses(typeof(WorldMapCamera), typeof(MiniMapViewZoneRenderer), typeof(MiniMapViewZoneRenderer_UGUI))]
static partial class WorldMapClasses;
