namespace ZorvGame;

/// <summary>The battle's second repeatable generator, a linear congruential one whose whole state is its seed.</summary>
sealed class FSPRandom
{
    const int PrimeA = 214013;
    const int PrimeB = 2531011;
    const int Mask15Bit = 32767;
    const float Mask15Bit_1 = 3.0518509e-05f;

    public int Seed { get; set; }

    /// <summary>The next number, from just below 0 up to 0.99999.</summary>
    public float Rnd()
    {
        Seed = unchecked(Seed * PrimeA + PrimeB);
        return Math.Min(((Seed >> 16 & Mask15Bit) - 1) * Mask15Bit_1, 0.99999f);
    }

    public float Range(float min, float max) => (max - min) * Rnd() + min;

    public int Range(int min, int max) => (int)(Rnd() * (max - min) + min);

    public float Range(float max) => Rnd() * max;

    public int Range(int max) => (int)(Rnd() * max);
}
