namespace ZorvGame;

/// <summary>The kinds of entities. EntityMgr makes them, with a class for each kind.</summary>
enum eEntityType { eNone, eBoneEntity, eBattleEntity, eSceneEntity, eEffectEntity, eSoundEntity, eSpriteEntity }
