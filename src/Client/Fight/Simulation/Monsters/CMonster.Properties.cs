/*
 * Gives a monster its starting numbers and passes later changes on. SetPublicPropList writes the
 * row's plain values first, then overwrites health, attack and defence if FindPassLevel returns
 * factors for the map. ApplyAttrs hands a changed property to its routine in CMonsterProp.
 */
using static ZorvGame.CreatureProp;

namespace ZorvGame;

// A monster's numbers, from its row and the difficulty of its map.
sealed partial class CMonster
{
    public void SetPublicPropList()
    {
        var row = m_monsterCsv;
        m_name = row.Name;
        InitPropNum(CREATURE_PROPID_HPMAXCUR, row.lMaxHp);
        InitPropNum(CREATURE_PROPID_HPCUR, row.lMaxHp);
        InitPropNum(CREATURE_PROPID_MOVESPEEDLEVEL, row.lMoveSpeed);
        InitPropNum(CREATURE_PROPID_REALCAMP, row.lCamp);
        InitPropNum(CREATURE_PROPID_STATE, 0);
        InitPropNum(CREATURE_PROPID_RUNE_ATTACK, row.Attack);
        InitPropNum(CREATURE_PROPID_RUNE_DEFENCE, row.Defence);
        InitPropNum(CREATURE_PROPID_ACCELERATE, CombatConst.CREATURE_PROP_RATIO);
        InitPropNum(CREATURE_PROPID_SUDDENLY_RATE, row.CriticalRate);
        InitPropNum(CREATURE_PROPID_CRITICAL_ADDPER, row.CriticalAddPer);
        InitPropNum(CREATURE_PROPID_ENERGYMAX, row.EnergyMax);
        InitPropNum(CREATURE_PROPID_ENERGY_HIT_EARN, row.EnergyHitEarn);

        // Without factors the plain values above stand.
        if (FindPassLevel() is not { } factors) return;
        // The cast drops the fraction: a factor of 1.5 on 101 health gives 151. Maximum and
        // current health get the same value, so the monster starts unhurt.
        InitPropNum(CREATURE_PROPID_HPMAXCUR, (int)(factors.MaxHp * row.lMaxHp));
        InitPropNum(CREATURE_PROPID_HPCUR, (int)(factors.MaxHp * row.lMaxHp));
        InitPropNum(CREATURE_PROPID_RUNE_ATTACK, (int)(factors.Attack * row.Attack));
        InitPropNum(CREATURE_PROPID_RUNE_DEFENCE, (int)(factors.Deffence * row.Defence));
    }

    public override void ApplyAttrs(CreatureProp prop, int newValue, int oldValue)
    {
        // Properties without a routine have a null entry and cause nothing further.
        if (newValue != oldValue) CMonsterProp.Routines[(int)prop]?.Invoke(this, newValue, oldValue);
    }

    /// <summary>
    /// The difficulty factors for the monster's numbers; null on a map that doesn't scale them. A difficulty above 100 encodes the table's
    /// row and the level as row * 100 + level.
    /// </summary>
    PassLevel? FindPassLevel()
    {
        var namesOwnRow = Map.m_NormalId > BattleIds.LastUnscaledMap;
        if (!namesOwnRow && Map.m_typeId <= BattleIds.LastUnscaledMap) return null;
        // A difficulty of 1203 gives row 12 and level 3. Otherwise the map's type names the row,
        // and m_NormalId is the level as it stands.
        var (id, difficulty) = namesOwnRow ? Math.DivRem(Map.m_NormalId, 100) : (Map.m_typeId, Map.m_NormalId);
        if (BattleTables.PassLevel(id) is not { } row) BattleLog.Info($"野外战斗不存在副本{Map.m_typeId}");
        else if (!row.dicPassLevel.TryGetValue(difficulty, out var factors)) BattleLog.Info($"野外战斗不存在难度{difficulty}");
        else return factors;
        // A missing row or level is only logged, and the monster keeps its unscaled numbers.
        return null;
    }
}
