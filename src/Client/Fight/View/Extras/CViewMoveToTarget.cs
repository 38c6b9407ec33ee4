using System.Numerics;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Moves one object towards another. The view ends on arrival, or when either object is gone.</summary>
sealed class CViewMoveToTarget : CViewObject
{
    Transform? _trans, _target;
    Vector3 _offset;
    float _speed, _endDistance;
    Action? _endCallback;

    /// <param name="speed">World units a second.</param>
    public void Init(Transform? trans, Transform? target, Vector3 offset, float speed, float endDistance, Action? endCallback)
    {
        _trans = trans;
        _target = target;
        _offset = offset;
        _speed = speed;
        _endDistance = endDistance;
        _endCallback = endCallback;
    }

    public override bool Update(float time, float deltaTime)
    {
        if (m_Destory || _trans == null || _target == null) return false;
        var way = _target.Position + _offset - _trans.Position;
        var distance = way.Length();
        var step = _speed * deltaTime;
        _trans.Position += distance <= step ? way : way * (step / distance);
        if (distance - step > _endDistance) return true;
        _endCallback?.Invoke();
        return false;
    }
}
