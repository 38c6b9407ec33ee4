namespace ZorvGame;

/// <summary>The states of a creature, as bit numbers of its state property.</summary>
enum DState
{
    State_Alive = 1,

    /// <summary>The controlled hero is shooting, and walks at a third of his speed.</summary>
    State_InCombat,
    State_LimitMove,

    /// <summary>Stunned.</summary>
    State_Faint,
    State_Silent,

    /// <summary>Takes no damage, and only those impacts whose row has Stand set.</summary>
    State_Unbreakable,

    /// <summary>Can't move, and is silenced.</summary>
    State_UnSealFlag,
    State_Jump,
    State_InStealthMode,
    State_CanDetectStealth,
    State_Approach,
    State_Revert,
    Rage,

    /// <summary>Can't use the normal attack.</summary>
    State_Blind,
    PassiveSkillUnlimited,
    State_ControlImmunity,
    State_DisplayEffect,
}
