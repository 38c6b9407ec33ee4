using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using static ZorvGame.eMonsterType;

namespace ZorvGame;

/// <summary>Every creature that is not a hero: enemies and bosses, but also props such as carts, drums and chests.</summary>
sealed partial class CMonster : CCreature
{
    /// <summary>The m_len and m_width of a monster that a spawner, a summon or a timeline makes, in logic units.</summary>
    public const float SpawnedSize = 2;

    static readonly CmdFspLogicSendSkill s_deathSkill = new();

    /// <summary>The monster's row, or a changed copy that its creator gave it.</summary>
    public readonly MonsterCSV m_monsterCsv;

    /// <summary>Null for a monster without AI.</summary>
    public readonly MonsterAICSV? m_MonsterAICSV;
    public readonly int m_MonsterID;

    /// <summary>The AI, which is made when the monster enters the map; null without an AI row.</summary>
    public CAiMonster? m_AiMonster;

    /// <summary>Where the monster was spawned.</summary>
    public Vector2d m_DefaultPos;
    public int m_PatrolId;

    /// <summary>The monster's AI stays paused until this wave has come.</summary>
    public int m_waveId;
    public int m_BattleLV;
    public int m_CreateObjFrameIndex;

    // What the level knows about the monster; all 0 unless a spawner made it.
    public int SpawnGroupId;
    public int ShotId;
    public int TeamId;
    public bool IsSummon;
    public bool PauseAi;

    /// <summary>The frame of the AI's last random move.</summary>
    public int LastRandMoveTime;

    /// <summary>The uid of the creature whom the monster's team is taunted toward, or -1.</summary>
    public long TeamTauntTargetId = -1;

    /// <summary>The player may lock on to the monster.</summary>
    public bool CanFocus;

    /// <summary>Within this many units the controlled hero may collect the monster. No table gives one, so nobody is collected.</summary>
    public float mCheckNearDis = -1;

    // The AI calls these with the route's id and the point's index.
    public Action<int, int>? PatrolPosEvent;
    public Action<int, int>? PatrolEndEvent;

    /// <summary>Called once, when the model has loaded. That time differs between machines, so it must not change the battle.</summary>
    public Action<CMonster>? onViewLoadEvent;

    readonly bool _isRealBoss;

    /// <summary>The milliseconds that the body still stays; 0 while the monster lives, and for a body that never leaves.</summary>
    int m_BeginDieFrameIndex;
    bool _isCastingDeathSkill;

    // A boss gains attack once, after a time of fighting.
    bool _canAddAtkAfterSeconds;
    int _addAtkAfterSeconds;

    public CMonster(int monsterId, long uid, MonsterCSV row, long? mapId = null) : base(EThingType.THINGCLASS_MONSTER, uid, mapId)
    {
        m_MonsterID = monsterId;
        m_monsterCsv = row;
        m_PatrolId = row.PatrolId;
        _isRealBoss = row.IsBoss && BattleTables.Boss(monsterId) != null;
        m_MonsterAICSV = row.lai > 0 ? BattleTables.MonsterAi(row.lai) : null;
        if (row.lai > 0 && m_MonsterAICSV == null)
            BattleLog.Error($"Monster {monsterId} gets no AI: its AI {row.lai} has no row in CsvMonsterAICfg");
        InitCanAddAtkAfterSeconds();
    }

    public override CAiCreature? Ai => m_AiMonster;

    [MemberNotNullWhen(true, nameof(m_AiMonster))]
    public bool HasRunningAi => m_AiMonster is { IsPause: false };

    public eMonsterType GetMonsterType() => (eMonsterType)m_monsterCsv.Type;
    public int GetMonsterID() => m_monsterCsv.ID;
    public int GetAiId() => m_monsterCsv.lai;
    public int GetRageSkillId() => m_monsterCsv.RageSkillId;
    public override int GetModelID() => m_monsterCsv.nNpcModelID;
    public override int GetBattleLV() => m_BattleLV;

    public override bool IsMonster() => true;
    public override bool IsNormalMonster() => GetMonsterType() is MONSTER_TYPE_NONE or MONSTER_TYPE_MONSTER;
    public override bool IsPilar() => GetMonsterType() == MONSTER_TYPE_PILAR;
    public override bool IsPoliceCar() => GetMonsterType() == PoliceCar;
    public override bool IsCanDestroyPoliceCar() => GetMonsterType() == CanDestroyedPoliceCar;
    public override bool IsOilDrum() => GetMonsterType() == OilDrum;
    public override bool IsTreasureChest() => GetMonsterType() == TreasureChest;
    public override bool IsBoss() => m_monsterCsv.IsBoss;
    public override bool IsRealBoss() => _isRealBoss;
    public override bool IsBarrier() => m_monsterCsv.bIsBarrier;

    /// <summary>Whether the monster counts for the conditions of a level.</summary>
    public bool IsCanKill() => GetMonsterType() is MONSTER_TYPE_MONSTER or CanDestroyedPoliceCar or OilDrum && getCampId() != NoSide;

    public void InitCanAddAtkAfterSeconds() => _canAddAtkAfterSeconds = m_monsterCsv.BossFightSec >= 1 || m_monsterCsv.BossFightAtk > 0;

    public override bool EnterFrame(int frameIndex)
    {
        base.EnterFrame(frameIndex);
        if (m_BeginDieFrameIndex >= 1)
        {
            m_BeginDieFrameIndex -= EGameFSP.clientFrameMsTime;
            if (m_BeginDieFrameIndex <= 0) return false;
        }
        if (mCheckNearDis > 0 && !IsDie()) OfferForCollecting();
        if (!HasRunningAi) return true;

        m_AiMonster.AiLogic(frameIndex);
        if (!_canAddAtkAfterSeconds || m_AiMonster.IsPause) return true;

        _addAtkAfterSeconds += EGameFSP.clientFrameMsTime;
        if (_addAtkAfterSeconds < m_monsterCsv.BossFightSec) return true;
        _canAddAtkAfterSeconds = false;
        AddPropPercenet(CreatureProp.CREATURE_PROPID_RUNE_ATTACK, m_monsterCsv.BossFightAtk);
        return true;
    }

    public override void EnterScene(CMap map)
    {
        if (IsBarrier())
        {
            CalcBarrier();
            map.SetPropBarrier(this, true);
        }
        SendMipMapInfo(MiniMapEvent.Appear);
        base.EnterScene(map);
    }

    public override void LeaveScene(CMap map)
    {
        if (IsBarrier()) map.SetPropBarrier(this, false);
        SendMipMapInfo(MiniMapEvent.Disppear);
        base.LeaveScene(map);
    }

    public override bool DoMove(long speed, int skillId, Vector2d dir, bool isBarrier = false, int from = 0,
        MoveEnum moveEnum = MoveEnum.eFront)
    {
        if (!base.DoMove(speed, skillId, dir, isBarrier, from, moveEnum)) return false;
        SendMipMapInfo(MiniMapEvent.Move);
        return true;
    }

    public override void DoStop()
    {
        base.DoStop();
        if (IsBarrier()) CalcBarrier();
    }

    public override void SetPos(Vector2d pos)
    {
        base.SetPos(pos);
        SendMipMapInfo(MiniMapEvent.Move);
    }

    public override void OnDie(CCreature? killer)
    {
        // The monster has one point of health during its death skill. A hit that comes back must not kill it a second time.
        if (_isCastingDeathSkill) return;
        SetCanFocus(false);
        base.OnDie(killer);
        if (m_monsterCsv.DieSkill > 0) CastDeathSkill();
        if (IsNormalMonster()) BattleOutput.Views.CreateEffect(ChooseDeathEffect(), Map.ToWorldPos(m_curPos), Vector3.One);
        if (IsRealBoss()) Map.OnBossDie(this);
    }

    protected override void EnterDie()
    {
        m_BeginDieFrameIndex = Math.Max(m_monsterCsv.DieLeaveTime, 0);
        if (m_monsterCsv.DieEffect >= 1)
            BattleOutput.Views.CreateEffect(m_monsterCsv.DieEffect, Map.ToWorldPos(m_curPos), m_dirPos.ToVector3());
    }

    void OfferForCollecting()
    {
        if (CPlayerMgr.GetMaster() is { } master && !master.IsDie() && DistanceTo(master) <= mCheckNearDis)
            TablSelect.AddInteractMapMon(this);
        else TablSelect.RemoveInteractMapMon(this);
    }

    void CastDeathSkill()
    {
        _isCastingDeathSkill = true;
        if (mCheckNearDis > 0) TablSelect.RemoveInteractMapMon(this);
        SetHp(1);
        PushCommand(s_deathSkill.Set(m_monsterCsv.DieSkill, this, m_curPos, m_dirPos));
        SetHp(0);
        _isCastingDeathSkill = false;
    }

    int ChooseDeathEffect()
    {
        var common = CombatSound.sCombatNormalMonsterDieSound;
        return CombatSound.sSpecialMonsterDieSound(m_MonsterID)
            ?? common[Map.ServerManager.GetRand(0, 100, RandomTag.General) % common.Length];
    }
}
