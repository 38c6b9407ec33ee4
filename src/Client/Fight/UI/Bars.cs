namespace ZorvGame;

static class Bars
{
    /// <summary>How full a bar is. A maximum of 0 gives an empty bar.</summary>
    public static float Share(float current, float max) => max > 0 ? current / max : 0;
}
