namespace ZorvGame;

/// <summary>Switches between story and battle in scenes that mix them. There is no such scene yet, and so no instance.</summary>
sealed class SwitchGameMgr
{
    public static SwitchGameMgr? Instance => null;

    public void OnReload() { }
}
