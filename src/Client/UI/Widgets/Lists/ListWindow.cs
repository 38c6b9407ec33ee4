using System.Numerics;
using Engine;

namespace Client.UI.Widgets.Lists;

/// <summary>
/// The stretch of a list's content whose entries are shown: the viewport, with a preload ahead of the movement and a backup behind it.
/// It knows distances along the scroll axis, in canvas units, and no entries.
/// </summary>
struct ListWindow()
{
    // Each distance is a share of an average line, but at least its minimum.
    const float PRELOAD_SIZE_RATIO = 0.8f, FORWARD_SAFE_DIS_RATIO = 0.64f, BACKUP_SIZE_RATIO = 0.25f, BACKWARD_SAFE_DIS_RATIO = 0.15f;
    const float MIN_PRELOAD_SIZE = 100, MIN_FORWARD_SAFE_DIS = 80, MIN_BACKUP_SIZE = 60, MIN_BACKWARD_SAFE_DIS = 40;

    float _preloadSize, _forwardSafeDis, _backupSize, _backwardSafeDis;

    /// <summary>Between these two offsets, the window still covers the viewport.</summary>
    Vector2 _curSafeArea = new(-1);
    float _lastViewPortOffset;

    /// <param name="line">The length of an average line.</param>
    public void CalculateCacheDis(float line)
    {
        _preloadSize = Math.Max(line * PRELOAD_SIZE_RATIO, MIN_PRELOAD_SIZE);
        _forwardSafeDis = Math.Max(line * FORWARD_SAFE_DIS_RATIO, MIN_FORWARD_SAFE_DIS);
        _backupSize = Math.Max(line * BACKUP_SIZE_RATIO, MIN_BACKUP_SIZE);
        _backwardSafeDis = Math.Max(line * BACKWARD_SAFE_DIS_RATIO, MIN_BACKWARD_SAFE_DIS);
    }

    /// <summary>The content is back at its start, as if it had never moved.</summary>
    public void Reset()
    {
        _curSafeArea = Vector2.Zero;
        _lastViewPortOffset = 0;
    }

    /// <summary>
    /// Takes the viewport's new offset. Returns where the window now starts, or null if the last one still covers the viewport.
    /// </summary>
    public float? Move(float offset, bool isForced)
    {
        var isForward = offset >= _lastViewPortOffset;
        _lastViewPortOffset = offset;
        if (!isForced && _curSafeArea.X < offset && offset < _curSafeArea.Y) return null;
        _curSafeArea = isForward
            ? new(offset - _backwardSafeDis, offset + _forwardSafeDis)
            : new(offset - _forwardSafeDis, offset + _backwardSafeDis);
        return offset - (isForward ? _backupSize : _preloadSize);
    }

    /// <summary>Where the window starts for a viewport that has come forward to this offset.</summary>
    public readonly float StartAt(float offset) => offset - _backupSize;

    /// <summary>The window in layout space, for a viewport of this size.</summary>
    /// <param name="axis">Along which the window moves: 0 for x, 1 for y.</param>
    public readonly Rect From(float start, Vector2 viewport, int axis)
    {
        var corner = Vector2.Zero;
        corner[axis] = start;
        viewport[axis] += _preloadSize + _backupSize;
        return new Rect(corner.X, corner.Y, viewport.X, viewport.Y);
    }
}
