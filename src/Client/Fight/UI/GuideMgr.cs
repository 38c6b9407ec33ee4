namespace ZorvGame;

/// <summary>The guide's hints during a battle. There are none yet.</summary>
sealed class GuideMgr : ServerSingleton<GuideMgr>
{
    public void CheckShowSkillGuide(int heroId) { }
    public void CheckShowFirstSkillGuide(int heroId) { }
    public void OnReload() { }
}
