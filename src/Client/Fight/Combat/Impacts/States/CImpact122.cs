namespace ZorvGame;

/// <summary>Lets a hero use his passive skill without spending bullets first.</summary>
sealed class CImpact122 : StateLogic
{
    protected override ReadOnlySpan<DState> refixStates => [DState.PassiveSkillUnlimited];

    protected override bool Wants(CImpact impact, int index) => true;

    protected override bool TakesHold(CImpact impact, CCreature me) => true;
}
