using static ZorvGame.CreatureProp;
using static ZorvGame.DState;

namespace ZorvGame;

// A creature's state bits, and "shoot combat": the stance in which the controlled hero shoots and walks slowly.
abstract partial class CCreature
{
    /// <summary>The milliseconds that shoot combat still lasts.</summary>
    int m_enterCombatTime;

    /// <summary>The handle of a shoot sound that the creature holds, or 0.</summary>
    public int m_soundUid;

    /// <summary>A dash or a knock-back keeps its own speed when shoot combat begins or ends.</summary>
    bool IsMovedBySkill => m_beginMove && m_moveSkillId != 0;

    public static bool CheckState(int states, DState state) => (states >> (int)state & 1) != 0;

    public bool CheckState(DState state) => CheckState(GetPropNum(CREATURE_PROPID_STATE), state);

    /// <summary>Whether nothing can hurt the creature: it is in that state, or its side has won.</summary>
    public bool isUnbreakable() => CheckState(State_Unbreakable) || Map.HasWon(getCampId());

    public void ClearState() => SetPropNum(CREATURE_PROPID_STATE, 0);

    public bool SetState(DState state, bool on)
    {
        if (state == State_Faint && on) ImpactOnFaintDisplay();
        if (state == State_Faint && !on)
        {
            DoStop();
            SetActionTime(0);
        }

        // The bits are read only here, because the impacts that the stun has just ended may have cleared some.
        int states = GetPropNum(CREATURE_PROPID_STATE), bit = 1 << (int)state;
        SetPropNum(CREATURE_PROPID_STATE, on ? states | bit : states & ~bit);
        PushStateCmd(state, on);
        return true;
    }

    /// <summary>Tells the view of those states that it can show.</summary>
    public void PushStateCmd(DState state, bool on)
    {
        eMTShowState? display = state switch
        {
            State_InCombat => eMTShowState.InCombat,
            State_Faint => eMTShowState.Faint,
            State_UnSealFlag => eMTShowState.SealFlag,
            State_Silent => eMTShowState.None,
            State_Unbreakable when m_creatureLogicEnabled => eMTShowState.None,
            _ => null,
        };
        if (display == null) return;
        m_mtBase?.DoCmd(ViewCommands.State(display.Value, on));
        ShowStateHud(state);
    }

    /// <summary>Lets the word for a stun or a silence float above a monster.</summary>
    public void ShowStateHud(DState state)
    {
        if (!IsMonster()) return;
        if (state == State_Faint) ShowFloatingText("眩晕", eHUDType.ENEMY_DIZZY);
        else if (state == State_Silent) ShowFloatingText("沉默", eHUDType.ENEMY_SLIENT);
    }

    public void EnterShootCombat(int milliseconds)
    {
        m_enterCombatTime = milliseconds;
        SetState(State_InCombat, true);
        if (!IsMaster()) return;
        BattleOutput.Panels.isPressShooting = true;
        BattleOutput.Views.PlayEnterShoot();
        if (!IsMovedBySkill) SetSpeed(WalkingSpeed());
    }

    public void LeaveShootCombat(bool resetSpeed)
    {
        m_enterCombatTime = 0;
        SetState(State_InCombat, false);
        if (this is not CMasterPlayer master || master.m_AiMaster is { CanExitShoot: false }) return;
        BattleOutput.Panels.isPressShooting = false;
        BattleOutput.Views.PlayExitShoot();
        if (resetSpeed && !CheckState(State_Jump) && !IsMovedBySkill) SetSpeed(GetSpeed());
    }

    public void ClearShootSound()
    {
        if (m_soundUid != 0) BattleOutput.Views.RemoveSound(m_soundUid);
        m_soundUid = 0;
    }

    long WalkingSpeed() => IsMaster() && CheckState(State_InCombat) ? GetSpeed() / 3 : GetSpeed();

    void CombatEnterFrame()
    {
        if (!CheckState(State_InCombat)) return;
        m_enterCombatTime -= EGameFSP.clientFrameMsTime;
        if (m_enterCombatTime < 0) LeaveShootCombat(resetSpeed: true);
    }
}
