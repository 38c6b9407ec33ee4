using Client.Fight.UI.Numbers;
using Client.UI.Kit;
using Engine.Lua;
using Engine.Objects;

namespace ZorvGame;

/// <summary>What scripts see of the battle's panels.</summary>
[LuaClasses(typeof(LogicModuleIndex), typeof(LayoutMgr), typeof(Widget), typeof(TimeScaleMgr), typeof(MiniMapEvent), typeof(eShowHeadType),
    Under = "ZorvGame")]
[LuaClasses(typeof(BattleControlModule), typeof(UIPanelBattleControl), typeof(IconData), typeof(RotateTipModule), typeof(UIPanelRotateTip),
    Under = "ZorvGame")]
[LuaClasses(typeof(HeadModule), Under = "ZorvGame")]
[LuaClasses(typeof(HUDTextRpgBattle), typeof(HudTextControl), typeof(UIFollowTarget), typeof(FightGameConfig), typeof(KitHudText))]
[LuaClasses(typeof(FightGameConfig.DamgeFontSizeConfig), typeof(FightGameConfig.Damage2ScalePair), typeof(Func<float>),
    typeof(Action<Transform>))]
static partial class PanelClasses;
