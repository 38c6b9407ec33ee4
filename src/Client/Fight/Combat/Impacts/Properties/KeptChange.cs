namespace ZorvGame;

/// <summary>
/// What a PropertyLogic keeps in its impact from the activation to the end. The numbers live in the impact's own parameters, and only
/// this type knows which is which.
/// </summary>
readonly struct KeptChange(CImpact impact)
{
    /// <summary>The sum of all changes, which the end takes back.</summary>
    public ref int PropValueModify => ref impact.m_ownParams[0];

    /// <summary>The changed property. It is kept, as is the type, because the row's may depend on a level that changes meanwhile.</summary>
    public CreatureProp Prop
    {
        get => (CreatureProp)impact.m_ownParams[1];
        set => impact.m_ownParams[1] = (int)value;
    }

    public AttrEffectType Type
    {
        get => (AttrEffectType)impact.m_ownParams[2];
        set => impact.m_ownParams[2] = (int)value;
    }

    /// <summary>Who got the change, if that isn't the holder: what the number means is up to the logic. 0 for nobody.</summary>
    public ref int Receivers => ref impact.m_ownParams[3];
}
