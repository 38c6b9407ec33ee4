using System.Runtime.CompilerServices;
using Client.Common;
using Engine.Objects;

namespace Client.Resources.Pools;

/// <summary>Remembers the latest load for each target, so that an older one that arrives late doesn't replace what it shows.</summary>
sealed class LatestLoads
{
    readonly ConditionalWeakTable<EngineObject, object> _latest = [];

    /// <summary>
    /// Starts a load for the target. The returned callback does nothing once a newer load has started, or the target is gone.
    /// </summary>
    public Callback<EngineObject?> Start(EngineObject? target, Callback<EngineObject> show)
    {
        var load = new object();
        if (target != null) _latest.AddOrUpdate(target, load);
        return loaded =>
        {
            if (loaded != null && target != null && _latest.TryGetValue(target, out var latest) && latest == load) show(loaded);
        };
    }

    /// <summary>None of the target's loads shows any more.</summary>
    public void Cancel(EngineObject target) => _latest.Remove(target);
}
