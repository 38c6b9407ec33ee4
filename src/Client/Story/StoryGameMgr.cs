using System.Collections;
using Engine;

namespace ZorvGame;

/// <summary>The player of story graphs. It plays none yet, so there is never an instance.</summary>
sealed class StoryGameMgr
{
    public static StoryGameMgr? Instance => null;

    public static void Play(string path) => Log.Info("fight", $"The story '{path}' is skipped");

    public void HideTextRoot(Hashtable table) { }
    public void InitHideAllText(Hashtable table) { }
    public void ShowVideoText(string transname, string targettext, float time) { }
    public void HideVideoText(string transname, float time) { }
    public void SetVideoTextFont(string transname, float r, float g, float b, int size) { }
    public void ReplaceFont() { }
    public void OnReload() { }
}
