namespace ZorvGame;

/// <summary>What the player sees while a battle loads: the loading panel, a black screen, or nothing.</summary>
enum FGLoadingType { Default, BlackMask, None }
