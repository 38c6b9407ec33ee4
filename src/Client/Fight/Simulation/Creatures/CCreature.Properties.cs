using static ZorvGame.CreatureProp;

namespace ZorvGame;

// A creature's numbers. Each has a base value and a bonus in thousandths.
abstract partial class CCreature
{
    public const int PropCount = (int)CREATURE_PROPID_MAX;

    readonly int[] m_arrCreaturePropNum = new int[PropCount];
    readonly int[] m_arrExpProPercent = new int[PropCount];

    public ReadOnlySpan<int> BaseValues => m_arrCreaturePropNum;
    public ReadOnlySpan<int> Bonuses => m_arrExpProPercent;

    public int GetHP() => GetPropNum(CREATURE_PROPID_HPCUR);

    public int GetMaxHP() => GetPropNum(CREATURE_PROPID_HPMAXCUR);

    /// <summary>The health as a fixed-point fraction of its maximum.</summary>
    public long GetHPPct() => FixedMath.Create(GetHP(), GetMaxHP());

    public void SetHp(long hp) => SetPropNum(CREATURE_PROPID_HPCUR, (int)FixedMath.Clamp(hp, 0, GetMaxHP()));

    public int GetEnergy() => GetPropNum(CREATURE_PROPID_ENERGY);

    public int GetEnergyMax() => GetPropNum(CREATURE_PROPID_ENERGYMAX);

    public int GetBulletNum() => GetPropNum(CREATURE_PROPID_BULLETNUM);

    public int GetBulletMax() => GetPropNum(CREATURE_PROPID_BULLETMAX);

    /// <summary>The creature's own speed, in fixed-point logic units a second.</summary>
    public long GetSpeed() => FixedMath.Create(GetPropNum(CREATURE_PROPID_MOVESPEEDLEVEL)) / 100;

    /// <summary>
    /// The base value with its bonus. The bonus is rounded down to fixed point first, so a base of 1000
    /// with a bonus of 100 (10 %) gives 1099.
    /// </summary>
    public int GetPropNum(CreatureProp prop)
    {
        if (!Exists(prop)) return ReportUnknown(prop);
        int value = m_arrCreaturePropNum[(int)prop], bonus = m_arrExpProPercent[(int)prop];
        return bonus == 0 ? value : FixedMath.ToInt((FixedMath.One + FixedMath.Create(bonus) / CombatConst.CREATURE_PROP_RATIO) * value);
    }

    /// <summary>Sets the base value, without any clamp.</summary>
    public void SetPropNum(CreatureProp prop, int value)
    {
        if (!MayWrite(prop, nameof(SetPropNum))) return;
        Store(prop, value);
        if (prop == CREATURE_PROPID_MOVESPEEDLEVEL) RefreshMoveSpeed();
    }

    public void InitPropNum(CreatureProp prop, int value) => SetPropNum(prop, value);

    /// <summary>
    /// Adds to the base value. Health and energy stay between 0 and the base value of their maximum; the dead gain no health.
    /// </summary>
    public virtual void AddPropNum(CreatureProp prop, int amount)
    {
        if (!MayWrite(prop, nameof(AddPropNum)) || (prop == CREATURE_PROPID_HPCUR && amount > 0 && IsDie())) return;
        ref var value = ref m_arrCreaturePropNum[(int)prop];
        Store(prop, int.CreateSaturating((long)value + amount));
        switch (prop)
        {
            case CREATURE_PROPID_HPCUR:
                var maxHp = m_arrCreaturePropNum[(int)CREATURE_PROPID_HPMAXCUR];
                value = Math.Clamp(value, 0, maxHp >= 1 ? maxHp : int.MaxValue);
                break;
            case CREATURE_PROPID_ENERGY:
                value = value <= 0 ? 0 : Math.Min(value, m_arrCreaturePropNum[(int)CREATURE_PROPID_ENERGYMAX]);
                break;
            case CREATURE_PROPID_NUMERIC:
                value = Math.Max(value, 0);
                break;
            case CREATURE_PROPID_MOVESPEEDLEVEL:
                RefreshMoveSpeed();
                break;
        }
    }

    /// <summary>
    /// Adds to the bonus. Unlike elsewhere, ApplyAttrs gets the added amount as newValue and the resulting value as oldValue.
    /// </summary>
    public void AddPropPercenet(CreatureProp prop, int thousandths)
    {
        if (!Exists(prop) || !MayWrite(prop, nameof(AddPropPercenet))) return;
        m_arrExpProPercent[(int)prop] += thousandths;
        ApplyAttrs(prop, thousandths, GetPropNum(prop));
        if (prop == CREATURE_PROPID_MOVESPEEDLEVEL) RefreshMoveSpeed();
        else if (prop == CREATURE_PROPID_ACCELERATE && m_mtBase != null)
            BattleOutput.Views.SetAccelerate(m_mtBase, GetPropNum(prop) / (float)CombatConst.CREATURE_PROP_RATIO);
    }

    /// <summary>Adds to the base value or to the bonus. An unknown type changes nothing.</summary>
    public void ChangeProp(CreatureProp prop, AttrEffectType type, int amount)
    {
        if (type == AttrEffectType.Value) AddPropNum(prop, amount);
        else if (type == AttrEffectType.Percent) AddPropPercenet(prop, amount);
    }

    /// <summary>Writes a derived property, without calling ApplyAttrs.</summary>
    public void SetLogicProp(CreatureProp prop, int value)
    {
        if (IsLogicProp(prop)) m_arrCreaturePropNum[(int)prop] = value;
        else BattleLog.Error(Exists(prop) ? $"SetLogicProp错误[{prop}]" : $"SetLogicProp  proptype = {prop}越界");
    }

    public void UpdateHPLose() => SetLogicProp(CREATURE_PROPID_HP_LOSE, GetMaxHP() - GetHP());

    /// <summary>Runs after each change of a property, before the new value is clamped.</summary>
    public abstract void ApplyAttrs(CreatureProp prop, int newValue, int oldValue);

    static bool Exists(CreatureProp prop) => (uint)prop < PropCount;

    static bool IsLogicProp(CreatureProp prop)
    {
        foreach (var derived in CombatConst.LogicPropSet)
            if (derived == prop) return true;
        return false;
    }

    static int ReportUnknown(CreatureProp prop)
    {
        BattleLog.Error($"GetPropNum 生物没有这个值 请查看是否从服务器传过来没有 proptype = {prop}");
        return 0;
    }

    static bool MayWrite(CreatureProp prop, string operation)
    {
        if (Exists(prop) && !IsLogicProp(prop)) return true;
        BattleLog.Error(Exists(prop) ? $"{operation}错误[{prop}]" : $"SetPropNum  proptype = {prop}越界");
        return false;
    }

    void Store(CreatureProp prop, int value)
    {
        var old = m_arrCreaturePropNum[(int)prop];
        m_arrCreaturePropNum[(int)prop] = value;
        ApplyAttrs(prop, value, old);
    }

    void RefreshMoveSpeed()
    {
        if (!CheckState(DState.State_Faint)) SetSpeed(GetSpeed());
    }
}
