using System.Numerics;

namespace ZorvGame;

/// <summary>The registry of heroes, with queries and commands for all of them. Ties go to the earlier hero.</summary>
static class CPlayerMgr
{
    static readonly ThingRegistry<CPlayer> m_dicPlayer = new();
    static long m_masterId;

    /// <summary>The registered hero of this uid, or else a new one that is not registered yet.</summary>
    public static CPlayer Create(long uid, long? mapId = null) => Get(uid, mapId) ?? new CPlayer(uid, mapId);

    /// <summary>Like Create, for the controlled hero, who is always in the main battle.</summary>
    public static CPlayer CreateMaster(long uid)
    {
        m_masterId = uid;
        return Get(uid) ?? new CMasterPlayer(uid);
    }

    public static void Add(long uid, CPlayer hero, long? mapId = null) => m_dicPlayer.Add(uid, hero, mapId);

    public static void Remove(long uid, long? mapId = null) => m_dicPlayer.Remove(uid, mapId);

    public static void CleanUp(long? mapId = null)
    {
        m_dicPlayer.CleanUp(mapId);
        if (mapId == null) m_masterId = 0;
    }

    public static CPlayer? Get(long uid, long? mapId = null) => m_dicPlayer.Get(uid, mapId);

    public static CMasterPlayer? GetMaster() => Get(m_masterId) as CMasterPlayer;

    /// <summary>All heroes, living and dead, in the order of their registration.</summary>
    public static Dictionary<long, CPlayer>.ValueCollection All(long? mapId = null) => m_dicPlayer.All(mapId);

    public static Dictionary<long, CPlayer>? GetPlayerDic(long? mapId = null) => m_dicPlayer.Table(mapId);

    public static int GetSkill3Index() => SkillSlot.Third;

    public static Vector3 GetFollowVecBySkinId(int skinId) => skinId % 2 == 0 ? new Vector3(2, 0, 3) : new Vector3(-3, 0, 2);

    public static int GetToFollowDisBySkinId(int skinId) => 19;

    public static CPlayer? GetPlayerByIndex(int index, long? mapId = null)
    {
        foreach (var hero in All(mapId))
            if (hero.GetPropNum(CreatureProp.CREATURE_PROPID_INDEX) == index) return hero;
        return null;
    }

    public static bool IsAllDead(bool includeMaster, long? mapId = null)
    {
        foreach (var hero in All(mapId))
            if (!hero.IsDie() && (includeMaster || !hero.IsMaster())) return false;
        return true;
    }

    /// <summary>
    /// The living hero whom monsters attack first. Any hero who is registered after the controlled one is preferred to him.
    /// </summary>
    public static CPlayer? GetMaxTauntPlayer(long? mapId = null)
    {
        CPlayer? pick = null;
        foreach (var hero in All(mapId))
            if (!hero.IsDie() && (pick == null || pick.IsMaster() || hero.Row?.TauntRatio > pick.Row?.TauntRatio)) pick = hero;
        return pick;
    }

    /// <summary>The living hero with the least share of his health, of all sides or of one.</summary>
    public static CPlayer? GetMinHPPercentPlayer(long? mapId = null, int? camp = null)
    {
        CPlayer? pick = null;
        foreach (var hero in All(mapId))
        {
            if (hero.IsDie() || (camp != null && hero.getCampId() != camp)) continue;
            if (pick == null || hero.GetHPPct() < pick.GetHPPct()) pick = hero;
        }
        return pick;
    }

    /// <summary>The mean position of a side's living heroes; zero if there are none.</summary>
    public static Vector2d GetAllPlayerCenterPos(int camp, long? mapId = null)
    {
        var sum = Vector2d.zero;
        var count = 0;
        foreach (var hero in All(mapId))
            if (!hero.IsDie() && hero.getCampId() == camp)
            {
                sum += hero.m_curPos;
                count++;
            }
        return sum / count;
    }

    public static bool IsTheBestPlayer(CPlayer candidate, long? mapId = null)
    {
        foreach (var hero in All(mapId))
            if (hero.GetBattleLV() > candidate.GetBattleLV()) return false;
        return true;
    }

    /// <summary>Counts the dead too.</summary>
    public static int GetHeroCountByRPGType(int type, int camp, long? mapId = null) => CountHeroes(type, camp, mapId);

    /// <summary>Whether at least half of a side's heroes are of this type.</summary>
    public static bool IsTheMostHeroRPGType(int type, int camp, long? mapId = null) =>
        2 * CountHeroes(type, camp, mapId) >= CountHeroes(null, camp, mapId);

    /// <summary>Sends the living companions to their places in the formation.</summary>
    public static void ChangeFollow(long? mapId = null)
    {
        foreach (var hero in All(mapId))
            if (!hero.IsDie()) hero.m_AiPlayer?.ChangeFollowPos();
    }

    /// <summary>Pauses or resumes the AI of the living companions, not that of the controlled hero.</summary>
    public static void PausePlayerAi(bool pause, long? mapId = null)
    {
        foreach (var hero in All(mapId))
            if (!hero.IsDie()) hero.m_AiPlayer?.IsPause = pause;
    }

    public static void StopAllPlayerAI() => PausePlayerAi(true);

    /// <summary>Stops the companions of the main battle, and turns them the way the controlled hero looks.</summary>
    public static void StopPlayerAction()
    {
        var master = GetMaster();
        foreach (var hero in All())
        {
            if (hero == master) continue;
            hero.StopMove();
            if (master?.IsDie() == false) hero.SetDir(master.m_dirPos);
        }
    }

    public static void ClearNextAction(long? mapId = null)
    {
        foreach (var hero in All(mapId)) hero.ClearNextAction();
    }

    /// <summary>Switches the winners' pose on or off.</summary>
    public static void SetPlayerWin(bool ownSideWon, bool active, long? mapId = null)
    {
        var winners = ownSideWon ? CCreature.PlayerSide : CCreature.EnemySide;
        foreach (var hero in All(mapId))
            if (hero.getCampId() == winners) hero.m_mtBase?.DoCmd(ViewCommands.State(eMTShowState.Win, active));
    }

    public static void OnGameStart(long? mapId = null) => ApplyStartBuffs(PlayerInitSkillType.BuffAddWithBorn, mapId);

    public static void OnFightWaveStart(long? mapId = null) => ApplyStartBuffs(PlayerInitSkillType.BuffAddWithStartFight, mapId);

    static void ApplyStartBuffs(PlayerInitSkillType type, long? mapId)
    {
        foreach (var hero in All(mapId))
            if (!hero.IsDie()) hero.ApplyStartBuffs(type);
    }

    static int CountHeroes(int? type, int camp, long? mapId)
    {
        var count = 0;
        foreach (var hero in All(mapId))
            if (hero.getCampId() == camp && (type == null || hero.GetHeroRPGType() == type)) count++;
        return count;
    }
}
