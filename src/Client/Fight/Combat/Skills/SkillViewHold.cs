namespace ZorvGame;

/// <summary>
/// A cast's reference to the view that it has just made, which a using declaration releases. Skill objects add their own references.
/// </summary>
readonly record struct SkillViewHold(CViewObject? View) : IDisposable
{
    public void Dispose() => View?.Release();
}
