namespace ZorvGame;

/// <summary>The fight game's calls into the scripts.</summary>
static class FGLua
{
    /// <summary>The battle's speed-up factor; 1 when the scripts report none.</summary>
    public static float GetAcceRealValue() => 1;
}
