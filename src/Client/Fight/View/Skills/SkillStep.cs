namespace ZorvGame;

/// <summary>
/// Something that a skill view does once, fBeginTime seconds after the cast has begun. The action is called with the fly index.
/// </summary>
sealed record SkillStep(float fBeginTime, int index, Action<int> eventEnd)
{
    public bool bEnd { get; set; }
}
