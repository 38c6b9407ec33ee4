namespace ZorvGame;

/// <summary>Asks for an enemy of a bullet's owner that the bullet touches. Radians is the fixed-point distance at which it does.</summary>
readonly record struct TScanAeSkillFly(CCreature owner, Vector2d pos, long Radians = FixedMath.One);
