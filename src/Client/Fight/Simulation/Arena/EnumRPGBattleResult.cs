namespace ZorvGame;

/// <summary>How a card battle has ended. The map itself gives only the first three.</summary>
enum EnumRPGBattleResult { Win = 1, TimeOut, Defeated, Quit, Skip, ChallengeAgain, Draw }
