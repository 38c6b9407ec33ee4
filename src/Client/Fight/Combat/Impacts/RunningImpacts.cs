namespace ZorvGame;

/// <summary>Walks the impacts of a creature that have not faded out. Those that arrive during the walk are not visited.</summary>
struct RunningImpacts(List<CImpact> impacts)
{
    readonly int _count = impacts.Count;
    int _next;

    public (CImpact Impact, CImpactLogic Logic) Current { get; private set; }

    public readonly RunningImpacts GetEnumerator() => this;

    public bool MoveNext()
    {
        // The list shrinks during a walk only if a hook has ended the battle.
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
