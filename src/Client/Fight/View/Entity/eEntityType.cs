namespace ZorvGame;

enum eEntityType { eNone, eBoneEntity, eBattleEntity, eSceneEntity, eEffectEntity, eSoundEntity, eSpriteEntity }
