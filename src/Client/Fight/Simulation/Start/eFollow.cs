namespace ZorvGame;

/// <summary>A hero's role in the team's formation.</summary>
enum eFollow { eCombat_Carry = 1, eCombat_Tank, eCombat_Sup }
