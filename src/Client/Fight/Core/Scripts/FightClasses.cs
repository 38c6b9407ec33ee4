using Engine.Lua;

namespace ZorvGame;

/// <summary>What scripts see of the fight game.</summary>
[LuaClasses(typeof(FGLua), typeof(GameArchiveMgr), typeof(GameArchiveNode), Under = "ZorvGame")]
[LuaClasses(typeof(AutoFightEnum), typeof(EnumDeviceLevel), typeof(HeroCsvData), typeof(MonsterCSV), Under = "ZorvGame")]
[LuaClasses(typeof(Client), Except = "m_gameinit m_uiResInit TopDownCameraConfig", Under = "ZorvGame")]
[LuaClasses(typeof(CGlobalCommonMgr), Except = "startMsg GetCSVSkill GetCSVSkillData", Under = "ZorvGame")]
[LuaClasses(typeof(CustomMath), Only = "GetCosLua GetSinLua", Under = "ZorvGame")]
[LuaClasses(typeof(BattleReview), Only = "Lesson Fallen", Under = "ZorvGame")]
static partial class FightClasses;
