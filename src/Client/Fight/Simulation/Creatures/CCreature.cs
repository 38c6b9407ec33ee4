using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>
/// An object that fights: a hero or a monster. This file has its step and its action timer; each other concern has a file of its own.
/// </summary>
abstract partial class CCreature(EThingType kind, long uid, long? mapId) : CObject(kind, uid, mapId)
{
    public const int NoSide = 0;
    public const int PlayerSide = 1;
    public const int EnemySide = 2;

    public string m_name = "";

    /// <summary>The animation with which a monster appears; 0 for that of its row.</summary>
    public int m_BornAnimId;

    /// <summary>False for a hero until the scene has loaded (see FspControlStart).</summary>
    public bool m_creatureLogicEnabled = true;

    // Switches of the test mode: the AI casts nothing, and no skill has a cooldown.
    public bool Editor_ForbidSkill;
    public bool Editor_NoCD;

    // The score that the controlled hero's target selection last gave this creature.
    public double m_Distance;
    public double m_ViewAngle;

    int m_actionTime;
    int m_actionFrame;
    bool _isDestroyed;

    /// <summary>The creature's AI; null if it has none.</summary>
    public abstract CAiCreature? Ai { get; }

    public override bool IsCreature() => true;

    public override CCreature GetOwner() => this;

    public override bool IsDie() => GetHP() < 1;

    public virtual bool IsAi() => false;

    /// <summary>The level by which the expedition mode scales damage.</summary>
    public abstract int GetBattleLV();

    public virtual int GetModelID() => m_mtBase == null ? 0 : BattleOutput.Views.GetModelID(m_mtBase);

    /// <summary>The side on which the creature fights: PlayerSide, EnemySide or NoSide. For the troop type, see CampDefine.</summary>
    public int getCampId() => GetPropNum(CREATURE_PROPID_REALCAMP);

    /// <summary>A creature without a side is nobody's enemy.</summary>
    public virtual bool isEnemy(CCreature? other) => other != null && other.getCampId() != NoSide && isEnemyCamp(other);

    public bool isFriend(CCreature? other) => !isEnemy(other);

    /// <summary>Whether each counts the other as a friend.</summary>
    public bool IsAlliedWith(CCreature other) => isFriend(other) && other.isFriend(this);

    /// <summary>Whether an enemy may pick this creature: it lives, can be hurt, and is not in stealth.</summary>
    public bool CanBeTargeted() => !IsDie() && !isUnbreakable() && !CheckState(DState.State_InStealthMode);

    /// <summary>Whether the two sides differ. Unlike in isEnemy, NoSide counts like any other side.</summary>
    public bool isEnemyCamp(CCreature other) => other.getCampId() != getCampId();

    /// <summary>Stealth hides a living enemy, but never the controlled hero.</summary>
    public bool IsCanSeeObj(CCreature other) =>
        !other.CheckState(DState.State_InStealthMode) || other.IsMaster() || other.IsDie() || !isEnemy(other);

    /// <summary>Scales a time by the creature's action speed.</summary>
    public int GetAcceleratedTime(int milliseconds) =>
        GetPropNum(CREATURE_PROPID_ACCELERATE) is not 0 and var speed
            ? (int)((long)milliseconds * CombatConst.CREATURE_PROP_RATIO / speed)
            : 0;

    /// <summary>Keeps the creature from moving and casting for a time, which its action speed scales.</summary>
    public void SetActionTime(int milliseconds)
    {
        m_actionTime = GetAcceleratedTime(milliseconds);
        m_actionFrame = CurrentFrame;
    }

    /// <summary>The milliseconds until the creature may act again.</summary>
    public int GetActionTime() => Math.Max(0, m_actionTime - EGameFSP.Elapsed(CurrentFrame, m_actionFrame));

    public virtual bool IsCanDoAction() => !IsDie() && GetActionTime() < 1;

    public override bool EnterFrame(int frameIndex)
    {
        base.EnterFrame(frameIndex);
        if (!m_creatueLogicStopped) TickLogic();
        if (m_nextSkillCmd != null) TickQueuedCommand();
        ImpactEnterFrame();
        CombatEnterFrame();
        return true;
    }

    /// <summary>Hands the creature's impacts and skill objects back to their pools. The impacts' onFadeOut is not called.</summary>
    public override void Destory()
    {
        _isDestroyed = true;
        ReleaseImpacts();
        ReleaseSkillObjects();
        base.Destory();
    }

    void TickLogic()
    {
        if (m_creatueLogic == CmdFspEnum.eFspSendSkill) CActionMgr.Instance.OnHeartBeat(this);
        else if (m_creatueLogic != CmdFspEnum.eFspIdle && !TickMove()) DoStop();
    }
}
