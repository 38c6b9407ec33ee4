namespace ZorvGame;

/// <summary>Lets a game mode adjust a damage after all other rules. It takes and returns a fixed-point amount.</summary>
delegate long ExtraResultFunction(long damage, CCreature attacker, CCreature defender, CImpact impact, int skillId, bool critical);
