using System.Numerics;
using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>A hero: the one whom the player steers, a companion, or a member of a card battle's team.</summary>
partial class CPlayer : CCreature
{
    const float HeadBarHeight = 2;

    /// <summary>A hero under the health lock keeps his maximum health divided by this.</summary>
    const int LockDivisor = 20;

    /// <summary>The places around the hero that his attackers share.</summary>
    public readonly CAvoidOverlap m_avoid = new();

    public bool m_isRobot = true;
    public int m_HeadIcon;

    /// <summary>The battle power, for the statistics of a card battle.</summary>
    public int m_Force;

    /// <summary>Where the hero starts, and returns to when he is revived.</summary>
    public Vector2d m_iniPos;

    /// <summary>A model for the view to take over instead of loading one.</summary>
    public NewEntity? playerEnt;

    /// <summary>The AI of a companion or of a card battle's hero; otherwise null.</summary>
    public CAiPlayer? m_AiPlayer;

    /// <summary>The AI of the controlled hero; null for all others.</summary>
    public CAiMasterPlayer? m_AiMaster;

    HeroCsvData? _row;

    public CPlayer(long uid, long? mapId = null) : base(EThingType.THINGCLASS_ACTOR, uid, mapId) => m_creatureLogicEnabled = false;

    /// <summary>The hero's row of the hero table. A hero without one never enters the map.</summary>
    public HeroCsvData? Row
    {
        get
        {
            if (_row?.Id != GetHeroID()) _row = BattleTables.Hero(GetHeroID());
            return _row;
        }
    }

    public override CAiHero? Ai => (CAiHero?)m_AiMaster ?? m_AiPlayer;

    public override bool IsPlayer() => true;

    public int GetHeroID() => GetPropNum(CREATURE_PROPID_OCCUPATION);

    public int GetDBID() => GetPropNum(CREATURE_PROPID_ACTORID);

    public int GetBattleIndex() => GetPropNum(CREATURE_PROPID_CARD_BATTLE_INDEX);

    public int GetHeroRPGType() => Row?.HeroRPGType ?? 0;

    public override int GetBattleLV() => ExpeditionInfo.SelfBattleLV;

    public override bool EnterFrame(int frameIndex)
    {
        if (m_AiPlayer is { IsPause: false }) m_AiPlayer.AiLogic(frameIndex);
        m_AiMaster?.AiLogic(frameIndex);
        return base.EnterFrame(frameIndex);
    }

    /// <summary>Makes the view, and with it the hero's skills and his AI.</summary>
    public override bool CreateRenderInterface()
    {
        if (Row is not { } row)
        {
            BattleLog.Error($"找不到对应的皮肤数据:{GetHeroID()}");
            return false;
        }
        var view = BattleOutput.Views.CreateCreatureView();
        m_mtBase = view;
        view.m_bMaster = !m_isRobot;
        LearnStartSkills();
        LoadModel(view, row);
        if (IsMaster() && m_uId == Map.ServerManager.m_mainPlayerId)
        {
            BattleOutput.Views.FollowWithCamera(view);
            BattleOutput.Panels.ShowBattleControl(view);
        }
        CreateAi();
        if (Map.ServerManager.IsTestMode)
        {
            Editor_ForbidSkill = true;
            Editor_NoCD = true;
        }
        return true;
    }

    /// <summary>Applies the health lock before the hit, and gives energy for it afterwards.</summary>
    public override void OnDamage(
        int damage, CCreature? attacker, bool critical = false, int skillId = 0, CImpact? impact = null,
        bool headShot = false, DamageFromType damageFromType = DamageFromType.Normal)
    {
        if (Map.IsPlayerLockHp() && !LimitToFloor(ref damage, GetMaxHP() / LockDivisor)) return;
        base.OnDamage(damage, attacker, critical, skillId, impact, headShot, damageFromType);
        var earned = GetMaxHP() is not 0 and var maxHp ? (long)damage * GetPropNum(CREATURE_PROPID_ONHITEARN) * 100 / maxHp : 0;
        AddPropNum(CREATURE_PROPID_ENERGY, int.CreateSaturating(earned));
    }

    public override void OnCauseCure(int cure, CCreature target, int skillId, CImpact? impact) =>
        Map.OnCauseCureEvent(cure, this, target, skillId, impact);

    public override void BroadcastOnCastUltimateSkillSuccess(int skillId) => Map.OnPlayerCastUltimateSkillSucess(this, skillId);

    public override void OnDie(CCreature? killer)
    {
        base.OnDie(killer);
        killer?.OnKillPlayer(this);
        if (IsMaster()) FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.MasterDead, this, MapID);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.PlayerDead, this, MapID);
        BattleOutput.Views.PlaySound(DeadSoundId, Map.ToWorldPos(m_curPos));
    }

    public override void Destory()
    {
        base.Destory();
        Ai?.UnInit();
    }

    /// <summary>Brings the hero back with full health, at his start position.</summary>
    public void OnRelive()
    {
        SetHp(GetMaxHP());
        SetHeadVisible(true);
        m_mtBase?.DoCmd(ViewCommands.Life(alive: true, getCampId()));
        Teleport(m_iniPos, MoveOrigin.Relive);
    }

    /// <summary>
    /// The health lock: reduces the damage so that the hero keeps at least floor health. Returns false if he is at the floor already,
    /// in which case the caller drops the hit. The lock ends once the battle is lost.
    /// </summary>
    protected bool LimitToFloor(ref int damage, int floor)
    {
        if (damage <= 0 || isUnbreakable() || !Map.IsWinGame) return true;
        damage = Math.Min(damage, GetHP() - floor);
        return damage > 0;
    }

    void LoadModel(CViewObject view, HeroCsvData row)
    {
        var cardHead = getCampId() == PlayerSide ? eShowHeadType.PVP_BattleSelf : eShowHeadType.PVP_BattleEnemy;
        var info = new MtCreatureInfo
        {
            objId = m_uId,
            skinId = row.SkinID,
            resId = row.SkinID,
            PortraitId = row.IconRes,
            startPos = Map.ToWorldPos(m_curPos),
            startDir = Vector3.Zero,
            headPos = HeadBarHeight,
            headType = Map.IsCardMap() ? cardHead : (eShowHeadType)row.HeadType,
        };
        BattleOutput.Views.LoadCreature(view, info, playerEnt, () =>
        {
            if (startHPPer < 1) BattleOutput.Views.SetShow(view, active: false, stop: true);
        });
        playerEnt = null;
        view.SetPos(info.startPos);
        view.SetDir(m_dirPos.ToVector3());
    }

    void CreateAi()
    {
        if (IsMaster())
        {
            m_AiMaster = new CAiMasterPlayer();
            m_AiMaster.SetCreature(this);
            m_AiMaster.Init();
        }
        else if (m_isRobot)
        {
            m_AiPlayer = new CAiPlayer();
            m_AiPlayer.SetCreature(this);
            m_AiPlayer.Init();
            m_AiPlayer.FindNearestTarget = Map.IsCardMap();
        }
    }
}
