using System.Numerics;

namespace Engine.Inputs;

/// <summary>The touches of a frame. The system's numbers for fingers are long and grow; here each has the lowest free one from 1.</summary>
sealed class TouchList
{
    /// <summary>The left mouse button among the system's numbers; it is finger 0.</summary>
    public const long Mouse = -1;

    readonly Touch[] _touches = new Touch[16];
    readonly long[] _ids = new long[16];
    int _count;

    public ReadOnlySpan<Touch> All => _touches.AsSpan(0, _count);

    public void NextFrame()
    {
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_touches[i].IsOver) continue;
            _ids[kept] = _ids[i];
            _touches[kept++] = _touches[i] with { Phase = TouchPhase.Stationary };
        }
        _count = kept;
    }

    public void Begin(long id, Vector2 position, int tapCount)
    {
        if (_count == _touches.Length || Find(id) >= 0) return;
        _ids[_count] = id;
        _touches[_count++] = new Touch(id == Mouse ? 0 : FreeFinger(), TouchPhase.Began, position, tapCount);
    }

    /// <summary>A touch that began in this frame stays so while it moves.</summary>
    public void Change(long id, TouchPhase phase, Vector2 position)
    {
        var i = Find(id);
        if (i < 0) return;
        if (phase == TouchPhase.Moved && _touches[i].Phase == TouchPhase.Began) phase = TouchPhase.Began;
        _touches[i] = _touches[i] with { Phase = phase, Position = position };
    }

    public bool HasBegun(long id) => Find(id) is >= 0 and var i && _touches[i].Phase == TouchPhase.Began;

    public void Clear() => _count = 0;

    /// <summary>Only among those that go on: a finger may come back in the frame in which it left.</summary>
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
