using System.Numerics;

namespace Engine.Inputs;

/// <summary>
/// The touches of a frame. It maps the system's large, ever-growing touch ids to the lowest free finger number, starting at 1.
/// </summary>
sealed class TouchList
{
    /// <summary>The pseudo touch id of the left mouse button, which becomes finger 0.</summary>
    public const long Mouse = -1;

    readonly Touch[] _touches = new Touch[16];
    readonly long[] _ids = new long[16];

    /// <summary>Where the touches were in the last frame.</summary>
    readonly Vector2[] _before = new Vector2[16];
    int _count;

    public ReadOnlySpan<Touch> All => _touches.AsSpan(0, _count);

    public void NextFrame()
    {
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_touches[i].IsOver) continue;
            _ids[kept] = _ids[i];
            _before[kept] = _touches[i].Position;
            _touches[kept++] = _touches[i] with { Phase = TouchPhase.Stationary };
        }
        _count = kept;
    }

    public void Begin(long id, Vector2 position)
    {
        if (_count == _touches.Length || Find(id) >= 0) return;
        _ids[_count] = id;
        _touches[_count] = new Touch(id == Mouse ? 0 : FreeFinger(), TouchPhase.Began, position);
        _count++;
    }

    public void Change(long id, TouchPhase phase, Vector2 position)
    {
        if (Find(id) is >= 0 and var i) _touches[i] = _touches[i] with { Phase = phase, Position = position };
    }

    public bool HasBegun(long id) => Find(id) is >= 0 and var i && _touches[i].Phase == TouchPhase.Began;

    /// <summary>Whether a touch from an earlier frame has moved in this one by more than a slip.</summary>
    public bool HasMovedOn(long id) => Find(id) is >= 0 and var i && Vector2.Distance(_touches[i].Position, _before[i]) > Input.Slip;

    public void Clear() => _count = 0;

    /// <summary>Finds a touch that hasn't ended. Ended ones are skipped, because an id can be reused within the same frame.</summary>
    int Find(long id)
    {
        for (var i = 0; i < _count; i++)
            if (_ids[i] == id && !_touches[i].IsOver) return i;
        return -1;
    }

    int FreeFinger()
    {
        for (var finger = 1; ; finger++)
        {
            var free = true;
            for (var i = 0; i < _count; i++) free &= _touches[i].Finger != finger;
            if (free) return finger;
        }
    }
}
