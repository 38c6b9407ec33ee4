namespace ZorvGame;

/// <summary>An attacker in a monster's taunt table: the frame of his last hit, and all his damage times his taunt ratio.</summary>
readonly record struct TauntInfo(long UID, int PreFrame, long CurTaunt);
