namespace ZorvGame;

/// <summary>
/// Enumerates a creature's impacts that have not ended, without allocating. Those that are added meanwhile are not visited.
/// </summary>
struct RunningImpacts(List<CImpact> impacts)
{
    readonly int _count = impacts.Count;
    int _next;

    public (CImpact Impact, CImpactLogic Logic) Current { get; private set; }

    public readonly RunningImpacts GetEnumerator() => this;

    public bool MoveNext()
    {
        // The list shrinks during the loop only if a hook has ended the battle.
        while (_next < _count && _next < impacts.Count)
        {
            var impact = impacts[_next++];
            if (impact.IsFadeOut()) continue;
            Current = (impact, impact.GetLogic()!);
            return true;
        }
        return false;
    }
}
