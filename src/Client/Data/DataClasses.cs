using doc_main;
using Engine.Lua;

namespace Client.Data;

/// <summary>The table and session classes that scripts can use.</summary>
[LuaClasses(typeof(BinDatabase), typeof(BinTableItem), typeof(UtilUserData), typeof(LoginModel), typeof(AccountUtil), typeof(Reward))]
[LuaClasses(typeof(HashSet<string>), Only = "Count Add Remove Contains Clear")]
[LuaClasses(typeof(DataOp))]
[LuaClasses(typeof(SvrMetaManager), Only = "Init GetMetaData SetMetaData LoadStaticFiles MetaVersion")]
[LuaClasses(typeof(DocmData), typeof(DocBattleLabelId), typeof(JsonGameData))]
[LuaClasses(typeof(GameMaxHero), typeof(GameMaxHero.A), typeof(GameMaxHero.Rpg), typeof(GameMaxHero.Rpg.RpgA),
    typeof(GameMaxHero.Rpg.InitialSequence))]
[LuaClasses(typeof(SkillEffectQuend), typeof(CardSkillQuend), typeof(CardSkillQuend.SkillEffect),
    typeof(CardSkillQuend.SkillEffect.SkillEffectD), typeof(BattleConstQuend))]
[LuaClasses(typeof(doc_card), typeof(doc_card.NameDescStruct), typeof(doc_battle), typeof(doc_battle.Battle), Under = "doc_main")]
static partial class DataClasses;
