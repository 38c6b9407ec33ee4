namespace ZorvGame;

/// <summary>
/// Changes a property's base value or its bonus on activation, remembers by how much (KeptChange), and takes exactly that back at the end.
/// </summary>
abstract class PropertyLogic : CImpactLogic
{
    /// <summary>The usual parameters of the impact's row: a CreatureProp, an AttrEffectType and two amounts.</summary>
    protected const int PropId = 0, PropValueType = 1, PropFirstValue = 2, PropIntervalValue = 3;

    public override void onActive(CImpact impact, CCreature me)
    {
        var kept = new KeptChange(impact);
        (kept.Prop, kept.Type) = Subject(impact);

        // A record that several creatures share is activated for each, but only one of them takes the change back.
        kept.PropValueModify = 0;
        ChangeProp(GetPropFirstValue(impact, me), impact, me);
    }

    public override void onFadeOut(CImpact impact, CCreature me)
    {
        var kept = new KeptChange(impact);
        var sum = kept.PropValueModify;
        kept.PropValueModify = 0;
        if (sum != 0) Apply(-sum, impact, me);
    }

    protected abstract int GetPropFirstValue(CImpact impact, CCreature me);

    protected virtual (CreatureProp Prop, AttrEffectType Type) Subject(CImpact impact) => SubjectAt(impact, 1);

    protected static (CreatureProp Prop, AttrEffectType Type) SubjectAt(CImpact impact, int level) =>
        ((CreatureProp)impact.GetImpactParam(PropId, level), (AttrEffectType)impact.GetImpactParam(PropValueType, level));

    /// <summary>For logics whose rows give a bonus in ten-thousandths. The conversion rounds down: 1000 gives 99.</summary>
    protected static int InThousandths(int amount, CImpact impact) =>
        new KeptChange(impact).Type == AttrEffectType.Percent ? FixedMath.ToInt(amount * (FixedMath.One / 10)) : amount;

    /// <summary>Makes a change that is taken back at the end.</summary>
    protected void ChangeProp(int amount, CImpact impact, CCreature me)
    {
        new KeptChange(impact).PropValueModify += amount;
        Apply(amount, impact, me);
    }

    /// <summary>Makes a change without remembering it; by default to the holder.</summary>
    protected virtual void Apply(int amount, CImpact impact, CCreature me)
    {
        var kept = new KeptChange(impact);
        me.ChangeProp(kept.Prop, kept.Type, amount);
    }
}
