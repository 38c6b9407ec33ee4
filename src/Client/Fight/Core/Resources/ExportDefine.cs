namespace ZorvGame;

static class ExportDefine
{
    /// <summary>The platform folder in the paths of fight-game assets; "android" once the fight game has started.</summary>
    public static string m_prefix = "pc";

    public static void SetPreFix(string prefix) => m_prefix = prefix;
}
