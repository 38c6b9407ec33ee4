namespace ZorvGame;

/// <summary>The properties of a creature. Tables and scripts name them by number.</summary>
enum CreatureProp
{
    CREATURE_PROPID_ACTORID,
    CREATURE_PROPID_OCC,
    CREATURE_PROPID_LEVEL,
    CREATURE_PROPID_HOLDMONEY_V1,
    CREATURE_PROPID_WAREMONEY_V1,
    CREATURE_PROPID_EXP_V1,
    CREATURE_PROPID_ELO,
    CREATURE_PROPID_DAN,
    CREATURE_PROPID_HPMAXCUR = 8,
    CREATURE_PROPID_HPCUR = 9,
    CREATURE_PROPID_RUNE_ATTACK = 10,
    CREATURE_PROPID_RUNE_DEFENCE = 11,

    /// <summary>The chance of a critical hit, in thousandths.</summary>
    CREATURE_PROPID_SUDDENLY_RATE = 12,

    /// <summary>What a critical hit adds, in percent.</summary>
    CREATURE_PROPID_CRITICAL_ADDPER = 13,

    /// <summary>A hero's row in the hero table.</summary>
    CREATURE_PROPID_OCCUPATION = 14,

    /// <summary>Hundredths of a logic unit a second.</summary>
    CREATURE_PROPID_MOVESPEEDLEVEL = 15,
    CREATURE_PROPID_DIR = 16,

    /// <summary>One bit for each DState.</summary>
    CREATURE_PROPID_STATE = 17,
    CREATURE_PROPID_HEROCOMBAT_EXP = 18,
    CREATURE_PROPID_HEROCOMBAT_LEVEL = 19,
    CREATURE_PROPID_HEROCOMBAT_SKILLVALUE = 20,

    /// <summary>The side on which the creature fights.</summary>
    CREATURE_PROPID_REALCAMP = 21,

    /// <summary>The energy that the creature's killer gains.</summary>
    CREATURE_PROPID_ENERGYWORTH = 22,
    CREATURE_PROPID_ENERGY = 23,
    CREATURE_PROPID_ENERGYMAX = 24,
    CREATURE_PROPID_ENERGY_HIT_EARN = 25,

    /// <summary>The energy that a hero gains for each percent of his health that a hit takes.</summary>
    CREATURE_PROPID_ONHITEARN = 26,
    CREATURE_PROPID_BULLETNUM = 27,
    CREATURE_PROPID_BULLETMAX = 28,

    /// <summary>The speed of actions and cooldowns; 1000 is normal.</summary>
    CREATURE_PROPID_ACCELERATE = 29,

    /// <summary>A hero's place in his team.</summary>
    CREATURE_PROPID_INDEX = 30,
    CREATURE_SHIELD = 31,
    CREATURE_PROPID_DAMAGE_REDUCTION = 32,
    CREATURE_PROPID_DAMAGE_INCREASE = 33,
    CREATURE_PROPID_SKILL_DAMAGE_REDUCTION = 34,
    CREATURE_PROPID_SKILL_DAMAGE_INCREASE = 35,
    CREATURE_PROPID_ATTACK_DAMAGE_REDUCTION = 36,
    CREATURE_PROPID_ATTACK_DAMAGE_INCREASE = 37,

    /// <summary>Maximum health minus present health; it can't be set.</summary>
    CREATURE_PROPID_HP_LOSE = 38,

    /// <summary>Life steal, in ten-thousandths of the damage dealt.</summary>
    CREATURE_PROPID_BLOODSUCKING = 39,

    /// <summary>A counter for impacts to use.</summary>
    CREATURE_PROPID_NUMERIC = 40,
    CREATURE_PROPID_NUMERIC_2 = 41,

    /// <summary>Energy steal, in ten-thousandths of the energy burnt.</summary>
    CREATURE_PROPID_ENERGYSUCKING = 42,

    /// <summary>Reflection, in ten-thousandths of the damage taken.</summary>
    CREATURE_PROPID_COUNTER_INJURY = 43,
    CREATURE_PROPID_CARD_BATTLE_INDEX = 44,

    /// <summary>The troop type (a CampDefine), which gives a damage bonus against one other type.</summary>
    CREATURE_PROPID_CAMPID = 45,
    CREATURE_PROPID_QUALITY = 46,
    CREATURE_PROPID_STAGE = 47,
    CREATURE_PROPID_MAX = 48,
}
