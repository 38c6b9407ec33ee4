using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Objects;

namespace Client.WorldMap.Marches;

// The soldiers, numbered from 0. One may have no object yet, or a destroyed one; it then walks unseen.
sealed partial class ArmyMove
{
    readonly Dictionary<int, Transform> _soldierTransDict = [];

    /// <summary>For each soldier: whether it has reached its place, and its world position.</summary>
    readonly List<bool> _soldierMoveEndList = [];
    readonly List<Vector3> _soldierPosList = [];

    /// <summary>The formations by key: each soldier's offset from the centre, before the centre's rotation.</summary>
    readonly Dictionary<int, List<Vector3>> _layoutFollowPoints = [];
    int _curLayout;
    EnumMarchRoadLayout _baseLayout;

    Transform? _soldierRoot;
    EnumMoveType _moveType;
    float _soldierSpeed;
    bool _startSoldierMove, _isSoldierActive = true;

    /// <summary>Whether carried soldiers walk by themselves for now.</summary>
    bool _isSoldierMoveEnable;
    Action<int>? _soldierMoveEndCallback;

    /// <summary>Whether the soldiers' root moves with the centre, and so carries them along.</summary>
    bool IsCarried => _moveType == EnumMoveType.CenterMove;

    public void InitSoldierData(int count)
    {
        CollectionsMarshal.SetCount(_soldierMoveEndList, count);
        CollectionsMarshal.SetCount(_soldierPosList, count);
        CollectionsMarshal.AsSpan(_soldierMoveEndList).Fill(true);
        CollectionsMarshal.AsSpan(_soldierPosList).Clear();
    }

    public void ClearSoldierObjList()
    {
        _soldierTransDict.Clear();
        InitSoldierData(0);
    }

    /// <summary>Gives a soldier its object, unless it has one, and puts that where the soldier is.</summary>
    public void AddSoldierTrans(int index, Transform trans)
    {
        if (!_soldierTransDict.TryAdd(index, trans)) return;
        if (IsCarried && IsInFormation(index))
        {
            trans.LocalPosition = TurnedOffset(index);
            trans.Rotation = Quaternion.Identity;
        }
        else if (!IsCarried && (uint)index < (uint)_soldierPosList.Count) trans.Position = _soldierPosList[index];
    }

    public void SetSoldierPos(int index, float x, float y, float z) => SetSoldierPos(index, new Vector3(x, y, z));

    public void GetSoldierPosXYZ(int index, out float x, out float y, out float z)
    {
        var position = IsCarried ? GetSoldierWorldPos(index) : _soldierPosList[index];
        x = position.X;
        y = position.Y;
        z = position.Z;
    }

    /// <summary>The first formation of a key stays.</summary>
    public void AddLayoutFollowPoint(int layout, List<Vector3> points) => _layoutFollowPoints.TryAdd(layout, points);

    public void ClearLayoutFollowPoint() => _layoutFollowPoints.Clear();

    public void SetCurLayout(EnumMarchRoadLayout baseLayout, int layout)
    {
        _baseLayout = baseLayout;
        _curLayout = layout;
    }

    public void SetSoldierSpeed(float speed) => _soldierSpeed = speed;

    public void SetSoldierActive(bool isActive) => _isSoldierActive = isActive;

    /// <summary>Moves the soldiers' root to the centre or to the origin. The soldiers stay where they are.</summary>
    public void SetMoveType(EnumMoveType type)
    {
        if (type == _moveType) return;
        if (IsCarried) RecordPositions();
        _moveType = type;
        if (_soldierRoot == null || _centerTrans == null) return;

        var shift = (IsCarried ? _centerTrans.Position : Vector3.Zero) - _soldierRoot.Position;
        _soldierRoot.Position += shift;
        foreach (var soldier in _soldierTransDict.Values)
            if (soldier != null && soldier.IsBelow(_soldierRoot)) soldier.Position -= shift;
    }

    /// <summary>Sends all soldiers to their places. Carried ones walk there if the argument is true, and otherwise jump.</summary>
    public void StartSoldierMove(bool isSoldierMoveEnable)
    {
        _startSoldierMove = true;
        CollectionsMarshal.AsSpan(_soldierMoveEndList).Clear();
        if (!IsCarried || isSoldierMoveEnable == _isSoldierMoveEnable) return;

        _isSoldierMoveEnable = isSoldierMoveEnable;
        if (isSoldierMoveEnable) RecordPositions();
        else
        {
            foreach (var (index, soldier) in _soldierTransDict)
                if (soldier != null && IsInFormation(index)) soldier.LocalPosition = TurnedOffset(index);
        }
    }

    void ResetSoldiers()
    {
        ClearSoldierObjList();
        ClearLayoutFollowPoint();
        if (_soldierRoot != null) _soldierRoot.LocalPosition = Vector3.Zero;
        _soldierRoot = null;
        _soldierMoveEndCallback = null;
        _soldierSpeed = 0;
        _curLayout = 0;
        _baseLayout = EnumMarchRoadLayout.None;
        _moveType = EnumMoveType.SoldierMove;
        _startSoldierMove = false;
        _isSoldierMoveEnable = false;
        _isSoldierActive = true;
    }

    void MoveSoldiers(float deltaTime)
    {
        if (!_startSoldierMove || !_isSoldierActive || (IsCarried && !_isSoldierMoveEnable) || !_layoutFollowPoints.ContainsKey(_curLayout))
            return;

        var allInPlace = true;
        for (var i = 0; i < _soldierMoveEndList.Count; i++)
        {
            if (_soldierMoveEndList[i]) continue;
            var place = _centerTrans!.Position + TurnedOffset(i);
            var isThere = SoldierStep.IsAt(_soldierPosList[i], place);
            allInPlace &= isThere;
            if (isThere && !_startCenterMove)
            {
                _soldierMoveEndList[i] = true;
                _soldierMoveEndCallback?.Invoke(i + 1);
                if (!CanStep) return;
            }
            else SetSoldierPos(i, SoldierStep.Take(_soldierPosList[i], place, _soldierSpeed * deltaTime,
                slowest: IsCarried ? SoldierStep.Brisk : 1));
        }

        // The list is asked again, because a callback may have sent the soldiers off anew.
        if (!_soldierMoveEndList.Contains(false)) _startSoldierMove = false;
        if (IsCarried && allInPlace && _isSoldierMoveEnable)
        {
            _isSoldierMoveEnable = false;
            _startSoldierMove = false;
        }
    }

    void SetSoldierPos(int index, Vector3 position)
    {
        if ((uint)index < (uint)_soldierPosList.Count) _soldierPosList[index] = position;
        if (_soldierTransDict.TryGetValue(index, out var soldier) && soldier != null) soldier.Position = position;
    }

    void RecordPositions()
    {
        for (var i = 0; i < _soldierPosList.Count; i++) _soldierPosList[i] = GetSoldierWorldPos(i);
    }

    /// <summary>A soldier without an object counts as standing in its place below the root.</summary>
    Vector3 GetSoldierWorldPos(int index)
    {
        if (_soldierTransDict.TryGetValue(index, out var soldier)) return soldier != null ? soldier.Position : Vector3.Zero;
        return _soldierRoot != null ? _soldierRoot.ToWorld(TurnedOffset(index)) : Vector3.Zero;
    }

    /// <summary>Without a formation every soldier counts as inside, at the centre.</summary>
    bool IsInFormation(int index) => !_layoutFollowPoints.TryGetValue(_curLayout, out var offsets) || (uint)index < (uint)offsets.Count;

    /// <summary>Zero for a soldier beyond the formation.</summary>
    Vector3 TurnedOffset(int index) =>
        _centerTrans != null && _layoutFollowPoints.TryGetValue(_curLayout, out var offsets) && (uint)index < (uint)offsets.Count
            ? _centerTrans.DirectionToWorld(offsets[index])
            : Vector3.Zero;
}
