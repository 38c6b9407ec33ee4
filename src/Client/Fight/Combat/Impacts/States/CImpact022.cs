namespace ZorvGame;

/// <summary>Blinds the holder, unless its parameter is 0.</summary>
sealed class CImpact022 : StateLogic
{
    protected override ReadOnlySpan<DState> refixStates => [DState.State_Blind];
}
