using System.Collections;

namespace Samples;

/// <summary>
/// Runs steps of the road, one frame at a time. Unlike an engine routine it needs no object, outlives reloads, and lets exceptions through.
/// </summary>
/// <param name="steps">Yields null to wait for a frame, or further steps.</param>
sealed class Journey(IEnumerator steps)
{
    readonly Stack<IEnumerator> _running = new([steps]);

    /// <summary>Call it once a frame. Returns false when the steps have ended, and throws a RoadException if one fails.</summary>
    public bool Step()
    {
        while (_running.TryPeek(out var innermost))
        {
            if (!innermost.MoveNext()) _running.Pop();
            else if (innermost.Current is IEnumerator inner) _running.Push(inner);
            else return true;
        }
        return false;
    }
}
