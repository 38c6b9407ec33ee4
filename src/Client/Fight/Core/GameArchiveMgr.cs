namespace ZorvGame;

/// <summary>The prologue's save point.</summary>
sealed class GameArchiveMgr : ServerSingleton<GameArchiveMgr>
{
    /// <summary>How many times a saved prologue state has been loaded in this run.</summary>
    public int LoadCount { get; set; }

    public override void Init() => LoadCount = 0;

    public void AddLoadCount() => LoadCount++;
}
