namespace ZorvGame;

// The impacts that a hero puts on himself.
partial class CPlayer
{
    /// <summary>With isOfSkill, the impact takes the skill's data row, and its damage is computed like that of a hit.</summary>
    void AddOwnImpact(int impactId, int skillId, bool isOfSkill)
    {
        using var impact = CImpactMgr.Create(impactId, isOfSkill ? skillId : 0, this);
        if (impact == null) return;
        impact.m_skillId = skillId;
        if (isOfSkill) Combat.GetResultImpact(this, this, impact, skillId, false);
        Map.RegisterImpactEvent(this, this, impact);
    }
}
