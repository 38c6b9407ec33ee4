using System.Numerics;
using Client.App;
using Engine.Objects;
using Engine.Rays;

namespace ZorvGame;

/// <summary>
/// Knows which hero's model stands on which of the player's places in a card battle, and tells the scripts about taps,
/// drags and swaps. Places count from 1.
/// </summary>
sealed class BattleFieldMgr : ServerSingleton<BattleFieldMgr>
{
    /// <summary>The dragged hero's place, and the place under his model. Each is 0 if there is none.</summary>
    public readonly record struct IntersectResult(int DragIndex, int IntersectIndex);

    public readonly Dictionary<int, Transform> RuntimeTransDict = [];
    public CViewCardBattleField? BattleField;

    /// <summary>The place whose hero has stepped aside for the dragged one, or 0.</summary>
    public int CurrentIntersectIndex { get; private set; }

    CViewCardBattleField Field =>
        BattleField ?? throw new InvalidOperationException("Heroes can't be dragged before SetBattleField has been called");

    public void SetBattleField(CViewCardBattleField? battleField) => BattleField = battleField;

    /// <summary>Registers a loaded model on a free place, and gives it a collider if it has none.</summary>
    public void InitBattleField(CViewBase viewCreature, int index)
    {
        var model = ModelOf(viewCreature) ?? throw new ArgumentException($"The model of the hero for place {index} has not loaded yet");
        if (index is < 1 or > CViewCardBattleField.POS_COUNT) throw new ArgumentException($"The field has no place {index}");
        if (!RuntimeTransDict.TryAdd(index, model))
            throw new ArgumentException($"A hero stands on place {index} already; call RemoveHero first");
        model.HasChanged = false;
        if (model.SceneObject.GetBelow<CapsuleCollider>() != null) return;
        var collider = model.SceneObject.Add<CapsuleCollider>();
        collider.Radius = 0.4f;
        collider.Center = Vector3.UnitY;
        collider.Height = 2;
    }

    public void OnUpHero(CViewBase viewCreature, int index) => InitBattleField(viewCreature, index);

    public void RemoveHero(CViewBase? viewCreature, int index) => RuntimeTransDict.Remove(index);

    /// <summary>Registers each view's model under the index that follows it. A missing view frees its place.</summary>
    public void SwapHero(CViewBase? view1, int index1, CViewBase? view2, int index2)
    {
        Register(ModelOf(view1), index1);
        Register(ModelOf(view2), index2);
    }

    public void PrepareComplete()
    {
        foreach (var model in RuntimeTransDict.Values) model.HasChanged = false;
        SetOperationEnabled(true);
    }

    public void ClearBattleField()
    {
        SetOperationEnabled(false);
        BattleField = null;
        RuntimeTransDict.Clear();
    }

    public void SetOperationEnabled(bool b) => BattleFieldTouchEvent.Instance?.SceneObject.Active = b;

    /// <summary>The place on which a model is registered, or 0.</summary>
    public int IndexOf(Transform model)
    {
        foreach (var (index, registered) in RuntimeTransDict)
            if (registered == model) return index;
        return 0;
    }

    // ---- the pointer's steps

    public void OnPosClick(int index) => Tell("action_onclick_battlefield_pos", index.ToIntString());

    public void OnDragBegin(Transform trans) => Tell("action_battle_field_drag_begin", "");

    public IntersectResult CheckIntersect(Transform trans, float IntersectRadius)
    {
        var from = IndexOf(trans);
        var to = 0;
        var nearest = IntersectRadius;
        if (from == 0) return default;
        foreach (var handle in Field.SelfPosEntityArray)
        {
            if (EntityMgr.Instance.GetEnity(handle) is not { } entity || CViewCardBattleField.MarkerOf(entity) is not { } marker
                || marker.Index == from) continue;
            var distance = Vector3.Distance(entity.GetRealPos(), trans.Position);
            if (distance < nearest)
            {
                to = marker.Index;
                nearest = distance;
            }
        }
        return new(from, to);
    }

    /// <summary>The hero under the dragged one makes room by standing on the dragged one's place.</summary>
    public void OnDrag(Transform trans, float IntersectRadius)
    {
        var (from, to) = CheckIntersect(trans, IntersectRadius);
        if (to == CurrentIntersectIndex) return;
        ReturnDisplacedHero();
        Put(RuntimeTransDict.GetValueOrDefault(to), from);
        CurrentIntersectIndex = to;
    }

    public void OnDragEnd(Transform trans, float IntersectRadius)
    {
        var (from, to) = CheckIntersect(trans, IntersectRadius);
        CancelDrag(trans);
        if (to == 0) return;
        var other = RuntimeTransDict.GetValueOrDefault(to);
        Put(trans, to);
        Put(other, from);
        Register(trans, to);
        Register(other, from);
        Tell("action_battle_field_swap", $$"""{"index1":{{from}},"index2":{{to}}}""");
    }

    /// <summary>Puts the dragged hero, and the one who made room for him, back on their own places.</summary>
    public void CancelDrag(Transform trans)
    {
        ReturnDisplacedHero();
        if (IndexOf(trans) is > 0 and var index) Put(trans, index);
    }

    void ReturnDisplacedHero()
    {
        Put(RuntimeTransDict.GetValueOrDefault(CurrentIntersectIndex), CurrentIntersectIndex);
        CurrentIntersectIndex = 0;
    }

    void Put(Transform? model, int index)
    {
        if (model == null) return;
        model.Position = EntityMgr.Instance.GetEnity(Field.SelfPosEntityArray[index - 1])?.GetRealPos() ?? Vector3.Zero;
        model.HasChanged = false;
    }

    void Register(Transform? model, int index)
    {
        if (model == null) RuntimeTransDict.Remove(index);
        else RuntimeTransDict[index] = model;
    }

    static Transform? ModelOf(CViewBase? view) => view?.GetEnt(0)?.m_transform;

    static void Tell(string action, string text) => MsgManager.BroadcastToLua(MsgHelper.Action("user", action), text);
}
