namespace ZorvGame;

/// <summary>The plugin part of a notice's key. Scripts match these names.</summary>
enum EnumFGNotifyLuaKey { user, RpgBattleSucceed, MainCity, SceneCity, BetaRpgBattleSucceed, RpgBattleResult, AlphaRpgBattleResult }
