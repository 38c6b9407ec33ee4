using System.Numerics;
using Client.Common;
using Engine;
using Engine.Frames;
using Engine.Objects;

namespace Client.WorldMap.Marches;

/// <summary>
/// Moves one army: its centre walks along way points and turns towards each leg, and its soldiers follow. This file has the centre.
/// Any callback may be missing, and may stop, restart or remove the move.
/// </summary>
sealed partial class ArmyMove
{
    public delegate void PositionCallback(float x, float y, float z, float localX, float localY, float localZ);
    public delegate void RotationCallback(float x, float y, float z, float w, float localX, float localY, float localZ, float localW);

    /// <summary>The alpha of the travelled part of the path line.</summary>
    const float PathStartAlpha = 0.5f;

    const double PathUpdateSeconds = 0.1;

    bool _isUpdate = true, _deleted;

    /// <summary>The seconds between two steps; 0 for a step in every frame.</summary>
    float _interval;
    float _elapseTime;

    Transform? _centerTrans, _colliderRoot;
    float _speed, _rotateSpeed;
    Quaternion _targetRotation = Quaternion.Identity;
    PositionCallback? _posChangeCallback;
    RotationCallback? _rotationChangeCallback;
    Action? _centerMoveEndCallback;

    /// <summary>The caller's lists: the same points in the space of the centre's parent, and in the world.</summary>
    List<Vector3>? _wayPoints, _worldWayPoints;
    bool _startCenterMove;
    int _moveToPointIndex;
    Vector3 _moveToPoint;

    /// <summary>Counts the starts, so that a step can tell whether a callback has begun another march.</summary>
    int _marchNumber;

    RTSBattlePath? _path;
    double _nextUpdatePathGradientTime;

    /// <summary>In world units: the whole way, and the legs before the current one.</summary>
    float _movePathLength, _hasMovedPathLength;

    bool CanStep => !_deleted && _centerTrans != null;

    /// <param name="fps">Steps a second. The program's own frame rate means a step in every frame.</param>
    /// <param name="soldierMoveEndCallback">Gets the number of a soldier who has reached its place, counted from 1.</param>
    public void Init(
        int fps, RTSBattlePath? path, Transform centerTrans, Transform? colliderRoot, Transform? soldierRoot,
        RotationCallback? rotationChangeCallback,
        Action<int>? soldierMoveEndCallback, float rotateSpeed, Action? centerMoveEndCallback, PositionCallback? posChangeCallback)
    {
        _interval = fps == Host.Window.FrameRate || fps <= 0 ? 0 : 1f / fps;
        _path = path;
        _centerTrans = centerTrans;
        _colliderRoot = colliderRoot;
        _soldierRoot = soldierRoot;
        _rotateSpeed = rotateSpeed;
        _rotationChangeCallback = rotationChangeCallback;
        _soldierMoveEndCallback = soldierMoveEndCallback;
        _centerMoveEndCallback = centerMoveEndCallback;
        _posChangeCallback = posChangeCallback;
    }

    /// <summary>Returns the move to its first state, except for the target rotation.</summary>
    public void UnInit()
    {
        StopInPlace();
        ResetSoldiers();
        _isUpdate = true;
        _deleted = false;
        _nextUpdatePathGradientTime = 0;
        _interval = 0;
        _elapseTime = 0;
        _speed = 0;
        _rotateSpeed = 0;
        _movePathLength = 0;
        _hasMovedPathLength = 0;
        _path = null;
        _centerTrans = null;
        _colliderRoot = null;
        _posChangeCallback = null;
        _rotationChangeCallback = null;
        _centerMoveEndCallback = null;
    }

    public void SetSpeed(float speed) => _speed = speed;

    /// <summary>In degrees a second.</summary>
    public void SetRotateSpeed(float speed) => _rotateSpeed = speed;

    public void SetUpdate(bool isUpdate) => _isUpdate = isUpdate;

    public void SetDeleted(bool deleted) => _deleted = deleted;

    public bool IsDeleted() => _deleted;

    public void SetTargetRotation(float x, float y, float z, float w) => _targetRotation = new Quaternion(x, y, z, w);

    public void GetTargetRotation(out float x, out float y, out float z, out float w)
    {
        x = _targetRotation.X;
        y = _targetRotation.Y;
        z = _targetRotation.Z;
        w = _targetRotation.W;
    }

    /// <summary>
    /// Starts towards the way point with this index. The heading needs the point before it, so 0 is
    /// refused like any index outside the list.
    /// </summary>
    public void StartMove(int way_point_index, List<Vector3>? worldWayPoints, List<Vector3>? wayPoints, float movePathLength,
        float hasMovedPathLength)
    {
        if (wayPoints == null || way_point_index < 1 || way_point_index >= wayPoints.Count) return;
        _worldWayPoints = worldWayPoints;
        _wayPoints = wayPoints;
        _movePathLength = movePathLength;
        _hasMovedPathLength = hasMovedPathLength;
        _startCenterMove = true;
        _marchNumber++;
        HeadFor(way_point_index);
    }

    /// <summary>Also empties the lists that StartMove was given.</summary>
    public void StopMove()
    {
        _wayPoints?.Clear();
        _worldWayPoints?.Clear();
        _movePathLength = 0;
        _hasMovedPathLength = 0;
        StopInPlace();
    }

    public void Update(float deltaTime)
    {
        if (!_isUpdate || _deleted) return;
        _elapseTime += deltaTime;
        if (_elapseTime < _interval) return;

        deltaTime = _elapseTime;
        _elapseTime = 0;
        UpdateMove(deltaTime);
        if (CanStep) Turn(_centerTrans!, deltaTime);
    }

    /// <summary>One step without the turn.</summary>
    public void UpdateMove(float deltaTime)
    {
        if (CanStep && _startCenterMove) MoveCenter(_centerTrans!, deltaTime);
        if (CanStep) MoveSoldiers(deltaTime);
    }

    void StopInPlace()
    {
        _startCenterMove = false;
        _moveToPointIndex = 0;
        _moveToPoint = Vector3.Zero;
        _wayPoints = null;
        _worldWayPoints = null;
    }

    void HeadFor(int index)
    {
        _moveToPoint = _wayPoints![index];
        _moveToPointIndex = index;
        _targetRotation = Maths.LookRotation(_moveToPoint - _wayPoints[index - 1], Vector3.UnitY);
    }

    void MoveCenter(Transform centre, float deltaTime)
    {
        var before = centre.LocalPosition;
        var march = _marchNumber;
        var local = Maths.MoveTowards(before, _moveToPoint, _speed * deltaTime);
        centre.LocalPosition = local;
        var world = centre.Position;
        if (_colliderRoot != null) _colliderRoot.Position = world;
        _posChangeCallback.CallEach((world, local), static (call, at) =>
            call(at.world.X, at.world.Y, at.world.Z, at.local.X, at.local.Y, at.local.Z));
        if (!CanStep) return;

        if (IsCarried && _soldierRoot != null) _soldierRoot.LocalPosition = local;
        if (_startCenterMove && march == _marchNumber)
        {
            UpdatePath(world);

            // Arrival is judged by the position before the step, so an army rests for one step on each way point.
            if (SoldierStep.IsAt(before, _moveToPoint)) ReachWayPoint();
        }
        if (CanStep && _moveType == EnumMoveType.SoldierMove && !_startSoldierMove) StartSoldierMove(false);
    }

    void ReachWayPoint()
    {
        var index = _moveToPointIndex;
        if (index >= _wayPoints!.Count - 1)
        {
            StopInPlace();
            _centerMoveEndCallback?.Invoke();
            return;
        }
        if (_path != null && _worldWayPoints != null)
            _hasMovedPathLength += Vector3.Distance(_worldWayPoints[index - 1], _worldWayPoints[index]);
        HeadFor(index + 1);
    }

    void UpdatePath(Vector3 position)
    {
        if (_path == null || _worldWayPoints == null || Clock.Time < _nextUpdatePathGradientTime) return;
        var moved = _hasMovedPathLength + Vector3.Distance(_worldWayPoints[_moveToPointIndex - 1], position);
        _path.SetGradientAlpha(_movePathLength > 0 ? moved / _movePathLength : 1, PathStartAlpha, PathStartAlpha, 1);
        _nextUpdatePathGradientTime = Clock.Time + PathUpdateSeconds;
    }

    void Turn(Transform centre, float deltaTime)
    {
        if (_baseLayout > EnumMarchRoadLayout.Crownded || Quaternion.Dot(centre.Rotation, _targetRotation) > 0.999999f) return;
        centre.Rotation = Maths.RotateTowards(centre.Rotation, _targetRotation, _rotateSpeed * deltaTime);
        StartSoldierMove(true);
        var world = centre.Rotation;
        var local = centre.LocalRotation;
        _rotationChangeCallback.CallEach((world, local), static (call, to) =>
            call(to.world.X, to.world.Y, to.world.Z, to.world.W, to.local.X, to.local.Y, to.local.Z, to.local.W));
    }
}
