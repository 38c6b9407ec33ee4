namespace ZorvGame;

/// <summary>Owns the fight game's UI root.</summary>
sealed class GUIMgr : ServerSingleton<GUIMgr>
{
    /// <summary>The duration is in milliseconds. Without a UI root there is no caption line, and nothing shows.</summary>
    public void ShowCaption(string text, int duration) { }
}
