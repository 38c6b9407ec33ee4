namespace ZorvGame;

/// <summary>Summons three minions ahead of the holder.</summary>
sealed class CImpact027 : SummonLogic
{
    protected override ReadOnlySpan<float> Offsets => [5, 0, 5, 0, 4, 3, 5, 3, 4, -3, 5, -3];
}
