/*
 * Keeps the displays and effects of a monster in step with its properties. Init fills a static
 * table indexed by property id, and CMonster.ApplyAttrs looks up the routine there and calls it
 * only when the value differs.
 */
using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>What happens when a property of a monster gets a different value.</summary>
sealed class CMonsterProp : ServerSingleton<CMonsterProp>
{
    /// <summary>By property id; empty until the logic has started.</summary>
    public static ChangeRoutines<CMonster>?[] Routines { get; } = new ChangeRoutines<CMonster>?[CCreature.PropCount];

    public override void Init()
    {
        // Entries not set here stay null, and ApplyAttrs skips them.
        Routines[(int)CREATURE_PROPID_HPMAXCUR] = OnChangeHPMaxCur;
        Routines[(int)CREATURE_PROPID_HPCUR] = OnChangeHPCur;
        Routines[(int)CREATURE_PROPID_REALCAMP] = OnChangeRealCamp;
        Routines[(int)CREATURE_PROPID_ENERGY] = OnChangeEnergy;
    }

    static void OnChangeHPMaxCur(CMonster monster, int newValue, int oldValue)
    {
        monster.UpdateHeadHP();
        monster.UpdateHPLose();
    }

    static void OnChangeHPCur(CMonster monster, int newValue, int oldValue)
    {
        // A real boss also has a panel, which takes the health as a share of the maximum.
        if (monster.IsRealBoss()) BattleOutput.Panels.RefreshBossHP(FixedMath.ToFloat(monster.GetHPPct()), (int)monster.GetId());
        // Current and maximum health both change what the head bar shows, so they share its
        // refresh.
        OnChangeHPMaxCur(monster, newValue, oldValue);
    }

    static void OnChangeRealCamp(CMonster monster, int newValue, int oldValue) => monster.UpdateCamp();

    static void OnChangeEnergy(CMonster monster, int newValue, int oldValue)
    {
        monster.UpdateHeadEnergy();
        monster.ImpactOnEnegyChanged();
    }
}
