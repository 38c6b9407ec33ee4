using Engine;
using Engine.Frames;

namespace Client.WorldMap.Marches;

/// <summary>
/// Hands out the moves of armies, steps them, and recycles the removed ones. The fight game's frame calls Update, so scripts must not.
/// </summary>
sealed class ArmyMoveMgr
{
    readonly List<ArmyMove> _armyMoveCacheList = [], _armyMoveActiveList = [], _armyMoveDeleteList = [];
    bool _isUpdating;

    ArmyMoveMgr() { }

    public static ArmyMoveMgr Instance { get; } = new();

    public ArmyMove CreateArmyMove()
    {
        var move = _armyMoveCacheList.Count > 0 ? _armyMoveCacheList[^1] : new ArmyMove();
        if (_armyMoveCacheList.Count > 0) _armyMoveCacheList.RemoveAt(_armyMoveCacheList.Count - 1);
        _armyMoveActiveList.Add(move);
        return move;
    }

    /// <summary>The move stops at once, and is recycled after the next step.</summary>
    public void RemoveArmyMove(ArmyMove armyMove)
    {
        // A move that was recycled already may be handed out again before that step.
        if (!_armyMoveActiveList.Contains(armyMove)) return;
        armyMove.SetDeleted(true);
        _armyMoveDeleteList.Add(armyMove);
    }

    /// <summary>Callbacks may create and remove moves. A new move takes its first step in the next frame.</summary>
    public void Update()
    {
        if (_isUpdating) return;
        _isUpdating = true;
        for (int i = 0, count = _armyMoveActiveList.Count; i < count; i++)
        {
            try
            {
                _armyMoveActiveList[i].Update((float)Clock.Delta);
            }
            catch (Exception e)
            {
                Log.Error("map", "An army's move failed", e);
            }
        }
        _isUpdating = false;
        Recycle();
    }

    /// <summary>For the reload: moves hold functions of the old scripts.</summary>
    internal void RemoveAll()
    {
        foreach (var move in _armyMoveActiveList) RemoveArmyMove(move);
        if (!_isUpdating) Recycle();
    }

    void Recycle()
    {
        foreach (var move in _armyMoveDeleteList)
        {
            move.UnInit();
            if (_armyMoveActiveList.Remove(move)) _armyMoveCacheList.Add(move);
        }
        _armyMoveDeleteList.Clear();
    }
}
