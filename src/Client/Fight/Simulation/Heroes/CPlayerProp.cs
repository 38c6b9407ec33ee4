/*
 * Connects writes of hero properties to their consequences: Init fills a table indexed by property
 * id, and the routine found there receives the hero with the new and the old value. Health, energy
 * and bullet routines refresh displays, while the one for CREATURE_PROPID_NUMERIC corrects the
 * value itself.
 */
using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>What happens when a property of a hero changes. The routines run on every write, even of the same value.</summary>
sealed class CPlayerProp : ServerSingleton<CPlayerProp>
{
    /// <summary>By property id; empty until the logic has started.</summary>
    public static ChangeRoutines<CPlayer>?[] Routines { get; } = new ChangeRoutines<CPlayer>?[CCreature.PropCount];

    public override void Init()
    {
        Routines[(int)CREATURE_PROPID_HPCUR] = OnChangeHPCur;
        Routines[(int)CREATURE_PROPID_HPMAXCUR] = OnChangeHPCur;
        Routines[(int)CREATURE_PROPID_ENERGY] = OnChangeEnergy;
        Routines[(int)CREATURE_PROPID_BULLETNUM] = OnChangeBullet;
        Routines[(int)CREATURE_PROPID_NUMERIC] = OnChangeNumberic;
    }

    /// <summary>
    /// Serves current and maximum health alike, so newValue may be either, and both are read from
    /// the hero.
    /// </summary>
    static void OnChangeHPCur(CPlayer hero, int newValue, int oldValue)
    {
        hero.UpdateHeadHP();
        hero.UpdateHPLose();
        BattleOutput.Panels.RefreshPlayerHP(hero.GetId(), hero.GetHP(), hero.GetMaxHP());
    }

    static void OnChangeEnergy(CPlayer hero, int newValue, int oldValue)
    {
        hero.UpdateHeadEnergy();
        hero.ImpactOnEnegyChanged();
        BattleOutput.Panels.RefreshPlayerEnergy(hero.GetId(), hero.GetEnergy(), hero.GetEnergyMax());
    }

    static void OnChangeBullet(CPlayer hero, int newValue, int oldValue)
    {
        if (hero.IsMaster()) BattleOutput.Panels.RefreshBulletNum(hero.GetBulletNum(), hero.GetBulletMax());
    }

    static void OnChangeNumberic(CPlayer hero, int newValue, int oldValue)
    {
        // This write runs the routine again, which then stops: with a limit of 100, 130 becomes
        // 100, and 100 > 100 is false.
        if (hero.Row is { } row && newValue > row.NumericLimit) hero.SetPropNum(CREATURE_PROPID_NUMERIC, row.NumericLimit);
    }
}
