namespace ZorvGame;

/// <summary>The field on which the teams of a card battle stand.</summary>
sealed class BattleFieldMgr : ServerSingleton<BattleFieldMgr>;
