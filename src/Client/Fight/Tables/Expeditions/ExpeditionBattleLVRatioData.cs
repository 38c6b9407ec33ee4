namespace ZorvGame;

/// <summary>The two coefficients of the damage adjustment for battle levels below BattleLV.</summary>
sealed class ExpeditionBattleLVRatioData
{
    [Column(0)] public int BattleLV;
    [Column(1)] public float A;
    [Column(2)] public float B;
}
