namespace ZorvGame;

/// <summary>Does nothing. Its row alone gives it a duration, an effect and an icon.</summary>
sealed class CImpact000 : CImpactLogic;
