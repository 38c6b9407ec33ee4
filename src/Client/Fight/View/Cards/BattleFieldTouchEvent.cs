using System.Numerics;
using Client.Presentation.Rendering;
using Engine;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>
/// Sits on a graphic that covers the screen, and turns taps and drags on it into steps of BattleFieldMgr. One pointer drags at a time.
/// </summary>
sealed class BattleFieldTouchEvent : Behaviour, IBeginDragHandler, IDragHandler, IEndDragHandler, IPointerClickHandler, IPointerDownHandler,
    IPointerUpHandler
{
    public const int NonePointerId = -10000;
    const float RayLength = 1000;

    /// <summary>How near to a place a dragged hero must come to be dropped on it, in world units.</summary>
    [Setting] public float IntersectRadius = 1;

    Transform? mDragTrans;
    int _pointerId = NonePointerId;
    Vector3 _modelStart, _groundStart;

    public static BattleFieldTouchEvent? Instance { get; private set; }

    static BattleFieldMgr Field => BattleFieldMgr.Instance;

    /// <summary>Hides the object now rather than in its first step, which would undo a PrepareComplete of the same frame.</summary>
    protected override void Awake()
    {
        Instance = this;
        SceneObject.Active = false;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    /// <summary>A hidden object never hears the end of its drag, so the drag is called off.</summary>
    protected override void OnDisable()
    {
        if (mDragTrans != null) Field.CancelDrag(mDragTrans);
        mDragTrans = null;
        _pointerId = NonePointerId;
    }

    public void OnBeginDrag(PointerEvent e)
    {
        if (_pointerId != NonePointerId) return;
        foreach (var hit in HitsAt(e.PressPosition))
        {
            var model = hit.Collider!.Transform;
            if (Field.IndexOf(model) == 0) continue;
            mDragTrans = model;
            _pointerId = e.PointerId;
            _modelStart = model.Position;
            _groundStart = GroundAt(e.PressPosition);
            Field.OnDragBegin(model);
            return;
        }
    }

    public void OnDrag(PointerEvent e)
    {
        if (mDragTrans == null || e.PointerId != _pointerId) return;
        mDragTrans.Position = _modelStart + GroundAt(e.Position) - _groundStart;
        Field.OnDrag(mDragTrans, IntersectRadius);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (e.PointerId != _pointerId) return;
        var model = mDragTrans;
        mDragTrans = null;
        _pointerId = NonePointerId;
        if (model != null) Field.OnDragEnd(model, IntersectRadius);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.IsDragging || _pointerId != NonePointerId) return;
        foreach (var hit in HitsAt(e.Position))
        {
            var index = PlaceOf(hit);
            if (index == 0) continue;
            Field.OnPosClick(index);
            return;
        }
    }

    // These empty handlers keep the press from reaching this object's parents.
    public void OnPointerDown(PointerEvent e) { }

    public void OnPointerUp(PointerEvent e) { }

    /// <summary>The player's place whose marker or hero was hit, or 0.</summary>
    static int PlaceOf(RayHit hit) => hit.Collider!.SceneObject.Get<BattleFieldPos>() is { IsSelf: true } marker
        ? marker.Index
        : Field.IndexOf(hit.Collider.Transform);

    static Ray? RayAt(Vector2 screen) => URPBaseCamera.GetInstance()?.GetCamera().ScreenRay(screen);

    static RayHit[] HitsAt(Vector2 screen) => RayAt(screen) is { } ray ? RayCast.All(ray, RayLength) : [];

    /// <summary>The zero vector if the ray doesn't meet the ground in front of the camera.</summary>
    static Vector3 GroundAt(Vector2 screen)
    {
        if (RayAt(screen) is not { Direction.Y: not 0 } ray) return Vector3.Zero;
        var distance = -ray.Origin.Y / ray.Direction.Y;
        return distance >= 0 ? ray.At(distance) with { Y = 0 } : Vector3.Zero;
    }
}
