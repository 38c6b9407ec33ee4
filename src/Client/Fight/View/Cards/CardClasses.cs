using Engine.Lua;

namespace ZorvGame;

/// <summary>What scripts see of the card battle's field, of the showcase and of the building battle's panel.</summary>
[LuaClasses(typeof(CViewScene), Only = "Create CreateRes SetBgm", Under = "ZorvGame")]
[LuaClasses(typeof(NewEntity), Only = "m_hid m_transform IsInited GetPos SetPos SetShow SetColor", Under = "ZorvGame")]
[LuaClasses(typeof(MtCreatureInfo), typeof(MaskMgr), typeof(CViewCardBattleField), typeof(SLGBuildingBattleModule), Under = "ZorvGame")]
[LuaClasses(
    typeof(BattleFieldMgr),
    Only = "SetBattleField InitBattleField OnUpHero RemoveHero PrepareComplete ClearBattleField SetOperationEnabled", Under = "ZorvGame")]
[LuaClasses(typeof(HeroPhotoMgr), Only = "GetShowData SetRawImage ShowPhoto ResetData RotatePhoto ChangePhotoView", Under = "ZorvGame")]
[LuaClasses(typeof(HeroShowCsvData), Under = "ZorvGame")]
static partial class CardClasses;
