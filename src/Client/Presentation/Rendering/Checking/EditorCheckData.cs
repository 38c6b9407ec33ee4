namespace Client.Presentation.Rendering.Checking;

/// <summary>The effect checker's progress and results.</summary>
static class EditorCheckData
{
    /// <param name="timer">The seconds that were measured.</param>
    public record struct EffectAttriResult(string path, string prefabName, float timer, int averageOverdraw, int maxOverdraw,
        int averageDrawCallCount, int maxDrawCallCount, int averageParticleCount, int maxParticleCount);

    public static int curIndex { get; set; }
    public static bool canContinue { get; set; } = true;
    public static List<EffectAttriResult> data { get; set; } = [];

    /// <summary>Starts a new list; whoever holds the old one keeps its results.</summary>
    public static void ClearList() => data = [];

    public static void AddList(EffectAttriResult result) => data.Add(result);

    public static List<EffectAttriResult> GetList() => data;
}
