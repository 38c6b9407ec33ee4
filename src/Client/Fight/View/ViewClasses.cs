using Engine.Lua;

namespace ZorvGame;

/// <summary>
/// What scripts see of a battle's views and of the camera.
/// Scripts reach an override through its base class, so CViewBase must list the virtual methods.
/// </summary>
[LuaClasses(typeof(CViewBase), Only = "DoCmd Update Destroy GetEnt TakeEnt m_Destory", Under = "ZorvGame")]
[LuaClasses(typeof(CViewObjectMgr), Only = "Create Remove GetList Update Destroy ClearDropCoins GetMtInfo m_listObject",
    Under = "ZorvGame")]
[LuaClasses(
    typeof(CViewCreature),
    Only = "SetShowState CheckState Create SetMaster SetHeadShow SetLevel SetCampIcon RevertCampIcon SetStarList DoCmd Destroy "
        + "ResetState Update _UpdateMove "
        + "GetEnt GetResId SetScale IsVisible SetCamp DestoryCamp SetShadow SetAccelerate SetBarrierData TweenShowCast "
        + "m_head m_mtInfo m_bDead m_bShowCmap m_bTeam m_state m_stateFly m_iShowState",
    Under = "ZorvGame")]
[LuaClasses(typeof(CViewFGHook), Under = "ZorvGame")]
[LuaClasses(typeof(CameraMgr), Except = "ResetCamera ShowCrossHair", Under = "ZorvGame")]
[LuaClasses(typeof(KeyMgr), Only = "Updatefunc", Under = "ZorvGame")]
[LuaClasses(typeof(ECameraViewType), typeof(OverlayCameraType), typeof(eMtType), typeof(eMTShowState), typeof(eMTState),
    Under = "ZorvGame")]
[LuaClasses(typeof(Action<System.Numerics.Vector3>))]
static partial class ViewClasses;
