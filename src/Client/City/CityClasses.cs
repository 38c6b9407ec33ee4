using Client.City.Figures;
using Client.City.Figures.Managers;
using Client.City.Figures.Records;
using Client.City.Ground;
using Client.City.Paths;
using Client.City.Paths.Graphs;
using Client.City.Walkers;
using Client.WorldMap;
using Engine.Lua;
using PathNode = SpatialEngine.SpatialSearch<Client.City.Paths.PathBlockNode, object?>.PathNode;

namespace Client.City;

/// <summary>What scripts see of the city, and the path line. They reach fog, sand and the drag line through the facade.</summary>
[LuaClasses(typeof(NpcMgr), typeof(NpcMgr_old), typeof(CityPathFindMgr), typeof(CityPathFindMgr_old), typeof(WalkState), typeof(GridCell),
    typeof(PathBlockNode))]
[LuaClasses(typeof(LinkedList<PathBlockNode>), typeof(LinkedList<PathNode>), Only = "First Last Count")]
[LuaClasses(typeof(LinkedListNode<PathBlockNode>), typeof(LinkedListNode<PathNode>), Only = "Value Next Previous")]
[LuaClasses(typeof(PathNode), Only = "X Y UserContext")]
[LuaClasses(typeof(SceneGrid), typeof(BasicNpcGridInfo), typeof(UserGrid), typeof(UserNpcGridInfo), typeof(SceneGridData),
    typeof(SceneGridDataList))]
[LuaClasses(typeof(NpcData), typeof(HumanData), typeof(DataStruct))]
[LuaClasses(typeof(ModelConfig), typeof(SceneConfig), typeof(SceneConfig.BuildPosId), typeof(SceneConfig.PeoplePathEdge),
    typeof(SceneConfig.PeoplePath), typeof(SceneConfig.PointPathList))]
[LuaClasses(typeof(MainCityManager), Only = "Init Show Hide")]
[LuaClasses(typeof(BuildingPathFinding), typeof(MainSceneAnimationEvent))]
[LuaClasses(typeof(CityCellMgr), typeof(CityCellMgr.EnumCellStatus), typeof(CityCell), typeof(CityEditCell))]
[LuaClasses(typeof(RTSBattlePath), typeof(TextureOffsetAnimation))]
static partial class CityClasses;
