namespace ZorvGame;

/// <summary>A game mode's last word on a damage. It gets and answers a fixed-point amount.</summary>
delegate long ExtraResultFunction(long damage, CCreature attacker, CCreature defender, CImpact impact, int skillId, bool critical);
