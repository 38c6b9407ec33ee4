using System.Numerics;

namespace ZorvGame;

static class CombatConst
{
    /// <summary>100 % in the ratio values of tables and properties.</summary>
    public const int NUMERICAL_RATIO = 10000;

    /// <summary>100 % in property bonuses and in the action speed.</summary>
    public const int CREATURE_PROP_RATIO = 1000;

    /// <summary>The properties that are derived from others. Only SetLogicProp writes them.</summary>
    public static ReadOnlySpan<CreatureProp> LogicPropSet => [CreatureProp.CREATURE_PROPID_HP_LOSE];

    /// <summary>Where the heroes of a role stand, as offsets (right, height, ahead) from the controlled hero.</summary>
    public static Vector3[] FollowPosConfig(eFollow role) => role switch
    {
        eFollow.eCombat_Carry => [new(0, 0, 0), new(-5, 0, 1), new(5, 0, 1)],
        eFollow.eCombat_Tank => [new(-3, 0, 2)],
        eFollow.eCombat_Sup => [new(3, 0, 0)],
        _ => [],
    };
}
