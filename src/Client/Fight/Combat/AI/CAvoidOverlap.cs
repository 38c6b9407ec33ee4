namespace ZorvGame;

/// <summary>The places around a hero that his attackers share, so that they don't stand on one spot.</summary>
sealed class CAvoidOverlap;
