namespace Client.City;

/// <summary>The random numbers of the city's wanderers and walkers. Main thread only.</summary>
static class CityRandom
{
    static Random? s_source;

    static Random Source => s_source ??= new Random();

    /// <summary>Makes all following numbers repeatable.</summary>
    public static void Seed(int seed) => s_source = new Random(seed);

    /// <summary>Both limits are included, and may come in any order.</summary>
    public static int Between(int low, int high) => Source.Next(Math.Min(low, high), Math.Max(low, high) + 1);

    public static float Between(float low, float high) => float.Lerp(low, high, Source.NextSingle());

    public static T Pick<T>(IReadOnlyList<T> items) => items[Source.Next(items.Count)];
}
