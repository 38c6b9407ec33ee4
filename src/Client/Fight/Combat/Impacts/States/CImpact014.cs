using static ZorvGame.DState;

namespace ZorvGame;

/// <summary>Control: its five parameters switch on a stun, a silence, a root, invulnerability and immunity against control.</summary>
sealed class CImpact014 : StateLogic
{
    protected override ReadOnlySpan<DState> refixStates =>
        [State_Faint, State_Silent, State_LimitMove, State_Unbreakable, State_ControlImmunity];
}
