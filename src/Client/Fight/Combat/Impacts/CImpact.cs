namespace ZorvGame;

/// <summary>One hit, buff or effect over time on a creature.</summary>
sealed class CImpact
{
    public int m_skillId;

    public CImpactLogic? GetLogic() => null;

    public bool IsOvertimed() => false;

    public void SetCaster(CCreature caster) { }

    public void MarkCreateByPlayerFlag() { }
}
