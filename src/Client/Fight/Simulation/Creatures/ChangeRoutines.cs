namespace ZorvGame;

/// <summary>Runs after a property of a creature has changed, before the new value is clamped.</summary>
delegate void ChangeRoutines<in T>(T creature, int newValue, int oldValue) where T : CCreature;
