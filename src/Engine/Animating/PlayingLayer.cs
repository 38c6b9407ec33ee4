using System.Numerics;
using Engine.Frames;

namespace Engine.Animating;

/// <summary>The playback state of one layer of an animator.</summary>
sealed class PlayingLayer
{
    /// <summary>A step that passes more loops of a clip than this raises the events of only so many.</summary>
    const int MostRounds = 100;

    readonly Animator _animator;
    readonly AnimatorLayer _layer;
    Playhead _now, _next;
    AnimatorTransition? _transition;        // the running transition from _now to _next
    double _faded;                          // seconds into the transition
    long _jumpFrame = -1;
    int _jumps;

    public PlayingLayer(Animator animator, AnimatorLayer layer)
    {
        _animator = animator;
        _layer = layer;
        Restart();
    }

    public float Weight { get; set; }

    public void Restart()
    {
        _now = Enter(_layer.States[0], 0);
        _transition = null;
        _jumpFrame = -1;
        Weight = _layer.Weight;
        _jumps++;
    }

    /// <summary>
    /// True during a transition, and for at least one frame after any state change (including Play), so that polling code sees it.
    /// </summary>
    public bool IsInTransition => _transition != null || _jumpFrame >= 0;

    public AnimatorStateInfo Info
    {
        get
        {
            var length = _now.State.Length;
            var speed = _animator.SpeedOf(_now.State);
            return new AnimatorStateInfo(_now.State.Name, length * _now.Binding.TimeScale / (speed > 0 ? speed : 1),
                (float)(_now.Time / length));
        }
    }

    public bool Has(string state) => _layer.Find(state) != null;

    public void Play(string name, float normalizedTime)
    {
        if (_layer.Find(name) is not { } state) return;
        _now = Enter(state, normalizedTime);
        _transition = null;
        _jumpFrame = Clock.Frame;
        _jumps++;
    }

    Playhead Enter(AnimatorState state, float normalizedTime)
    {
        double time = normalizedTime * state.Length;
        return new Playhead { State = state, Binding = _animator.Bind(state), Time = time, EventsDone = Math.BitDecrement(time) };
    }

    public void Advance(double delta, bool showsPose)
    {
        if (Clock.Frame > _jumpFrame) _jumpFrame = -1;
        if (!Move(ref _now, delta)) return;
        if (_transition != null)
        {
            if (!Move(ref _next, delta)) return;
            _faded += delta;
            if (_faded >= _transition.Duration || double.IsNaN(_faded))
            {
                _now = _next;
                _transition = null;
            }
        }
        else if (FindTransition() is { } found)
        {
            _transition = found;
            _faded = 0;
            _next = Enter(found.Target, 0);
            _animator.TakeTriggers(found);
        }

        if (!showsPose) return;
        var weight = 0f;
        if (_transition != null) weight = _transition.Duration > 0 ? (float)(_faded / _transition.Duration) : 1;
        if (weight < 1) _now.Binding.Sample(_now.Time, Weight * (1 - weight));
        if (weight > 0) _next.Binding.Sample(_next.Time, Weight * weight);
    }

    AnimatorTransition? FindTransition()
    {
        foreach (var transition in _layer.Transitions)
        {
            if (transition.Source is null ? transition.Target == _now.State && !transition.HasTrigger : transition.Source != _now.State)
                continue;
            if (_now.Time >= transition.After * _now.State.Length && _animator.Meets(transition)) return transition;
        }
        return null;
    }

    /// <summary>Advances the playhead and raises the events that it passes. Returns false if an event handler changed what plays.</summary>
    bool Move(ref Playhead head, double delta)
    {
        if (head.State.IsBlend)
            head.Binding.Weigh(new Vector2(_animator.GetFloat(head.State.BlendX), _animator.GetFloat(head.State.BlendY)));
        var step = delta * _animator.SpeedOf(head.State) / head.Binding.TimeScale;
        if (double.IsFinite(step)) head.Time += step;           // a script's division by zero must not spoil the time for good
        if (head.State.Clip is not { Events: { Length: > 0 } events } clip) return true;
        var from = head.EventsDone;
        var to = head.Time;
        var jumps = _jumps;
        if (!(to > from)) return true;
        head.EventsDone = to;
        var firstRound = clip.Loops ? Math.Max(0, Math.Floor(from / clip.Length)) : 0;
        for (var round = 0; round < (clip.Loops ? MostRounds : 1); round++)
        {
            foreach (var item in events)
            {
                var time = (firstRound + round) * clip.Length + item.Time;
                if (time <= from) continue;
                if (time > to) return true;
                _animator.SceneObject.Send(item.Method, item.Argument);
                if (jumps != _jumps || !_animator.Plays(this)) return false;
            }
        }
        return true;
    }
}
