namespace ZorvGame;

/// <summary>The hold that a cast has on the view that it has just made. It ends with a using declaration; the skill objects take their own.</summary>
readonly record struct SkillViewHold(CViewObject? View) : IDisposable
{
    public void Dispose() => View?.Release();
}
