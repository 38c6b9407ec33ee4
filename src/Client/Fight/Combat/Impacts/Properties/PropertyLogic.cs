namespace ZorvGame;

/// <summary>
/// Changes a property's base value or its bonus on activation, remembers by how much, and takes exactly that back at the end. By
/// default parameter 0 names the property, and parameter 1 is an AttrEffectType.
/// </summary>
abstract class PropertyLogic : CImpactLogic
{
    protected const int PropId = 0, PropValueType = 1, PropFirstValue = 2, PropIntervalValue = 3;

    // Indices of m_ownParams: the sum to take back, and the property and AttrEffectType, which are stored because the level may change.
    const int PropValueModify = 0, OwnProp = 1, OwnType = 2;

    /// <summary>The first own parameter that a subclass may use.</summary>
    protected const int OwnFree = 3;

    public override void onActive(CImpact impact, CCreature me)
    {
        var (prop, type) = Subject(impact);
        (impact.m_ownParams[OwnProp], impact.m_ownParams[OwnType]) = ((int)prop, (int)type);

        // A record that several creatures share is activated for each, but only one of them takes the change back.
        impact.m_ownParams[PropValueModify] = 0;
        ChangeProp(GetPropFirstValue(impact, me), impact, me);
    }

    public override void onFadeOut(CImpact impact, CCreature me)
    {
        var sum = impact.m_ownParams[PropValueModify];
        impact.m_ownParams[PropValueModify] = 0;
        if (sum != 0) Apply(-sum, impact, me);
    }

    protected abstract int GetPropFirstValue(CImpact impact, CCreature me);

    protected virtual (CreatureProp Prop, AttrEffectType Type) Subject(CImpact impact) => SubjectAt(impact, 1);

    protected static (CreatureProp Prop, AttrEffectType Type) SubjectAt(CImpact impact, int level) =>
        ((CreatureProp)impact.GetImpactParam(PropId, level), (AttrEffectType)impact.GetImpactParam(PropValueType, level));

    /// <summary>For logics whose rows give a bonus in ten-thousandths. The conversion rounds down: 1000 gives 99.</summary>
    protected static int InThousandths(int amount, CImpact impact) =>
        (AttrEffectType)impact.m_ownParams[OwnType] == AttrEffectType.Percent ? FixedMath.ToInt(amount * (FixedMath.One / 10)) : amount;

    /// <summary>Makes a change that is taken back at the end.</summary>
    protected void ChangeProp(int amount, CImpact impact, CCreature me)
    {
        impact.m_ownParams[PropValueModify] += amount;
        Apply(amount, impact, me);
    }

    /// <summary>Makes a change without remembering it; by default to the holder.</summary>
    protected virtual void Apply(int amount, CImpact impact, CCreature me) =>
        me.ChangeProp((CreatureProp)impact.m_ownParams[OwnProp], (AttrEffectType)impact.m_ownParams[OwnType], amount);
}
