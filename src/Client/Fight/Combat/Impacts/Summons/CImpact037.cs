namespace ZorvGame;

/// <summary>Summons two minions ahead of the holder.</summary>
sealed class CImpact037 : SummonLogic
{
    protected override ReadOnlySpan<float> Offsets => [2, 2, 5, 7.5f, 2, -2, 5, -7.5f];
}
