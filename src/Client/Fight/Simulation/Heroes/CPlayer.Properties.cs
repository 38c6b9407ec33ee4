using static ZorvGame.CreatureProp;

namespace ZorvGame;

// A hero's numbers, from his start record and the hero tables.
partial class CPlayer
{
    public int m_level;
    public int m_StarNum;

    /// <summary>The health at the start, as a fixed-point fraction of the maximum.</summary>
    public long startHPPer = FixedMath.One;

    /// <summary>The energy at the start: a fixed-point amount, or a fixed-point fraction of the maximum.</summary>
    public long startEnergy = FixedMath.One;
    public EnumValueType startEnergyType = EnumValueType.Percent;
    public PropInput?[]? inputs;
    public int DeadSoundId;

    /// <summary>Takes over what every kind of battle reads from a start record.</summary>
    public void TakeStartRecord(in PlayerData record, bool isRobot, int side)
    {
        m_level = record.curLevel;
        m_isRobot = isRobot;
        m_StarNum = record.starNum;
        SetPropNum(CREATURE_PROPID_OCCUPATION, record.occ);
        SetPropNum(CREATURE_PROPID_INDEX, record.mIndex);
        SetPropNum(CREATURE_PROPID_CARD_BATTLE_INDEX, record.battleIndex);
        SetPropNum(CREATURE_PROPID_ACTORID, (int)record.userId);
        SetPropNum(CREATURE_PROPID_REALCAMP, side);
        m_name = record.GetName();
        m_HeadIcon = record.nHeadIconID;
        if (Row is { } row) SetTauntRatio(row.TauntRatio);
        SetSkillLv(record.skillLv);
        startHPPer = record.startHPPer;
        startEnergy = record.startEnergy;
        startEnergyType = record.startEnergyType;
        inputs = record.propInput;
    }

    /// <summary>Computes all the hero's numbers. Each step builds on those before it.</summary>
    public void SetPublicPropList()
    {
        SetHeroRowProps();
        SetLevelProps(Math.Max(m_level, 1));
        if (BattleTables.HeroStars(GetHeroID(), m_StarNum) is { } stars)
            RaiseBasics(stars.HPAdditional, stars.AtkAdditional, stars.DefAdditional);
        ApplyInputs();
        for (var index = SkillSlot.FirstQuality; index <= SkillSlot.LastQuality; index++) AddQualityProps(index);
        foreach (var skill in StartSkills(PlayerInitSkillType.AttrSkill))
            SkillAddAttrSkill(skill.nSkillId, GetSkillLvByIndex(skill.nSkillIndx - SkillSlot.AttributeOffset));

        var health = startHPPer * GetMaxHP();
        if (startHPPer > 0) health = Math.Max(health, FixedMath.One);           // whoever comes alive has at least 1
        SetStartValue(CREATURE_PROPID_HPCUR, health);
        SetStartValue(CREATURE_PROPID_ENERGY, startEnergyType == EnumValueType.Value ? startEnergy : startEnergy * GetEnergyMax());
        InitPropNum(CREATURE_PROPID_ACCELERATE, CombatConst.CREATURE_PROP_RATIO);
    }

    /// <summary>Gives a skill point and computes the numbers again, from m_level as it then stands.</summary>
    public void HandleLevelChange(int newLevel)
    {
        if (BattleTables.HeroLevel(GetHeroID(), newLevel) == null) return;
        AddPropNum(CREATURE_PROPID_HEROCOMBAT_SKILLVALUE, 1);
        SetPropNum(CREATURE_PROPID_HEROCOMBAT_LEVEL, newLevel);
        UpdateHeroHeadLv();
        SetPublicPropList();
    }

    /// <summary>Also counts the bullets spent toward the passive skill.</summary>
    public override void AddPropNum(CreatureProp prop, int amount)
    {
        base.AddPropNum(prop, amount);
        if (prop == CREATURE_PROPID_BULLETNUM && amount < 0) useBulletCount -= amount;
    }

    public override void ApplyAttrs(CreatureProp prop, int newValue, int oldValue)
    {
        CPlayerProp.Routines[(int)prop]?.Invoke(this, newValue, oldValue);
        Map.LogPlayerPropChanged(this, prop, newValue, oldValue);
    }

    void SetHeroRowProps()
    {
        if (Row is not { } row) return;
        SetPropNum(CREATURE_PROPID_SUDDENLY_RATE, row.CriticalRate);
        SetPropNum(CREATURE_PROPID_MOVESPEEDLEVEL, row.Speed);
        SetPropNum(CREATURE_PROPID_ENERGYMAX, row.EnergyMax);
        SetPropNum(CREATURE_PROPID_ENERGY_HIT_EARN, row.EnergyHitEarn);
        SetPropNum(CREATURE_PROPID_CRITICAL_ADDPER, row.CriticalAddPer);
        SetPropNum(CREATURE_PROPID_ONHITEARN, row.EnergyUnderAttack);
        SetPropNum(CREATURE_PROPID_ENERGYWORTH, row.EnergyBeKilled);
        AutoSkillCostBulletCount = row.GetTriggerPassiveCountBySkillLv(1);
        DeadSoundId = row.DeadSound;
    }

    void SetLevelProps(int level)
    {
        if (BattleTables.HeroLevel(GetHeroID(), level) is not { } row) return;
        SetPropNum(CREATURE_PROPID_HEROCOMBAT_LEVEL, level);
        SetPropNum(CREATURE_PROPID_HPMAXCUR, row.nMaxHP);
        SetPropNum(CREATURE_PROPID_RUNE_ATTACK, row.nAttack);
        SetPropNum(CREATURE_PROPID_RUNE_DEFENCE, row.nDefence);
        SetPropNum(CREATURE_PROPID_BULLETMAX, row.nBulletMax);
        SetPropNum(CREATURE_PROPID_BULLETNUM, row.nBulletMax);
    }

    void ApplyInputs()
    {
        foreach (var input in inputs ?? [])
        {
            if (input == null) continue;
            var prop = (CreatureProp)input.prop;
            var scaled = ((long)input.ratio_value + CombatConst.NUMERICAL_RATIO) * GetPropNum(prop) / CombatConst.NUMERICAL_RATIO;
            InitPropNum(prop, (int)(input.base_value + scaled));
        }
    }

    void AddQualityProps(int skillIndex)
    {
        if (BattleTables.HeroQuality(GetHeroID(), skillIndex, GetSkillLvByIndex(skillIndex) + 1) is not { } row) return;
        RaiseBasics(row.HPAdditional, row.AtkAdditional, row.DefAdditional);
        Raise(CREATURE_PROPID_ACCELERATE, row.AcceleRate);
        Raise(CREATURE_PROPID_SUDDENLY_RATE, row.SuddenlyRateAdditional);
        Raise(CREATURE_PROPID_DAMAGE_INCREASE, row.DamageRateAdditional);
        Raise(CREATURE_PROPID_DAMAGE_REDUCTION, row.DamageRateReduction);
    }

    void RaiseBasics(int health, int attack, int defence)
    {
        Raise(CREATURE_PROPID_HPMAXCUR, health);
        Raise(CREATURE_PROPID_RUNE_ATTACK, attack);
        Raise(CREATURE_PROPID_RUNE_DEFENCE, defence);
    }

    /// <summary>Unlike AddPropNum, this makes the value with its bonus the new base.</summary>
    void Raise(CreatureProp prop, int amount) => SetPropNum(prop, GetPropNum(prop) + amount);

    void SetStartValue(CreatureProp prop, long fixedValue)
    {
        var value = FixedMath.ToInt(fixedValue);
        SetPropNum(prop, value);
        ApplyAttrs(prop, value, value);
    }
}
