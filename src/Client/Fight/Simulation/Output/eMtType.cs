namespace ZorvGame;

/// <summary>The kinds of views.</summary>
enum eMtType
{
    MtSkill_Base, MtSkill_SingleBullet, MtSkill_MultiBullet, MtSkill_Aoe, MtSkill_DelayBullet, MtCreature, MtScene, MtModule, None,
}
