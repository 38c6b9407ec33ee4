namespace ZorvGame;

/// <summary>Asks for all living creatures within a barrier, of whatever side. They are appended to the list.</summary>
readonly record struct TScanAeSkillBarrier(List<CCreature> targets, Strip area, bool isTriangle = false);
