namespace ZorvGame;

/// <summary>The effects of a battle. There are none yet.</summary>
sealed class CEffectMgr : ServerSingleton<CEffectMgr>
{
    public void Destroy(int handle) { }
}
