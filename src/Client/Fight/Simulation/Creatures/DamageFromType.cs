namespace ZorvGame;

/// <summary>Reflected damage is marked, so that it is not reflected again.</summary>
enum DamageFromType { Normal, CounterInjury }
