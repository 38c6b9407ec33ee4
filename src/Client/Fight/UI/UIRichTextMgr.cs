namespace ZorvGame;

/// <summary>The pictures inside the battle's texts. There are none yet.</summary>
static class UIRichTextMgr
{
    public static void Init() { }
    public static void Update(float time, float deltaTime) { }
    public static void Destroy() { }
}
