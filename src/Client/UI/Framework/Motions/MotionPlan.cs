using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>The timing of a motion: when it is done, and for a composite, when its children run.</summary>
abstract class MotionPlan(float duration)
{
    /// <summary>An update by this time completes the motion.</summary>
    public const float AllTime = float.MaxValue;

    /// <summary>In seconds.</summary>
    public float Duration => duration;

    public bool IsDone { get; set; }

    /// <summary>The share of the time that has passed, from 0 to 1. Composites leave it at 0.</summary>
    public float Fraction { get; protected set; }

    protected SceneObject? Target { get; private set; }

    /// <summary>How often it was started.</summary>
    int _starts;

    public virtual void Start(SceneObject? target)
    {
        Target = target;
        IsDone = false;
        Fraction = 0;
        _starts++;
    }

    public abstract void Update(float dt);

    /// <summary>Updates a child. False if a callback in it stopped or restarted this plan, which must then leave its state alone.</summary>
    protected bool UpdateChild(MotionBase child, float dt)
    {
        var starts = _starts;
        child.Update(dt);
        return !IsDone && starts == _starts;
    }
}
