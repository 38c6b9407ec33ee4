namespace ZorvGame;

// A monster's table of who has hurt it most.
abstract partial class CCreature
{
    /// <summary>An attacker who has not hit for this many milliseconds is dropped at the next hit.</summary>
    const int s_ClearTauntTime = 30000;

    /// <summary>The share by which an attacker must exceed the leader to replace him.</summary>
    const float s_ClearTauntPercent = 0.2f;

    readonly Dictionary<long, TauntInfo> tauntDic = [];
    int m_TauntRatio = 100;

    /// <summary>The uid of the attacker who leads the table, or -1.</summary>
    public long CurTauntId { get; private set; } = -1;

    public Dictionary<long, TauntInfo>.ValueCollection Taunts => tauntDic.Values;

    /// <summary>Sets the factor by which this creature's damage counts in the tables of others.</summary>
    public void SetTauntRatio(int ratio) => m_TauntRatio = BattleIds.DrawsAllMonsters(m_uId, Map.m_sceneId) ? ratio * 100 : ratio;

    /// <summary>Counts a hit in the taunt table. Heroes keep none.</summary>
    public void BeHit(CCreature? attacker, int damage)
    {
        if (IsPlayer() || attacker == null) return;
        var uid = attacker.GetId();
        tauntDic.TryGetValue(uid, out var before);
        tauntDic[uid] = new TauntInfo(uid, m_curFrameIndex, before.CurTaunt + (long)damage * attacker.m_TauntRatio);

        var best = new TauntInfo(-1, 0, -1);
        foreach (var entry in tauntDic.Values)
        {
            if (EGameFSP.Elapsed(m_curFrameIndex, entry.PreFrame) > s_ClearTauntTime) tauntDic.Remove(entry.UID);
            else if (entry.CurTaunt > best.CurTaunt) best = entry;
        }
        if (best.CurTaunt < 0) return;
        if (!tauntDic.TryGetValue(CurTauntId, out var leader) || best.CurTaunt > (1 + s_ClearTauntPercent) * leader.CurTaunt)
            CurTauntId = best.UID;
    }

    public void ClearTaunt(long uid)
    {
        tauntDic.Remove(uid);
        if (uid == CurTauntId) CurTauntId = -1;
    }

    public void ClearTaunt()
    {
        tauntDic.Clear();
        CurTauntId = -1;
    }
}
