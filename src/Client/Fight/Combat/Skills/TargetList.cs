namespace ZorvGame;

/// <summary>A pooled list of creatures. Hits nest, so each call rents its own, with a using declaration.</summary>
sealed class TargetList : List<CCreature>, IDisposable
{
    static readonly BattlePool<TargetList> s_pool = new(static () => new TargetList());

    /// <summary>For each target, whether the hit on it is critical.</summary>
    public readonly List<bool> Criticals = [];

    TargetList() { }

    public static TargetList Rent() => s_pool.Rent();

    public void Dispose()
    {
        Clear();
        Criticals.Clear();
        s_pool.Return(this);
    }
}
