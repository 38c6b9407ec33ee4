namespace ZorvGame;

/// <summary>What one difficulty level multiplies a monster's numbers by.</summary>
sealed class PassLevel
{
    public float MaxHp;
    public float Attack;
    public float Deffence;
}
