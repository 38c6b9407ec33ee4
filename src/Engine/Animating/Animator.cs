using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Animating;

/// <summary>
/// Plays a controller's states on its object and the descendants. Activating the object resets it to the entry states and default
/// parameters. Disabling and enabling only the component keeps the playback position.
/// </summary>
public sealed class Animator : Behaviour
{
    readonly Dictionary<AnimatorState, StateBinding> _bindings = [];
    readonly AnimatorPose _pose = new();
    List<Renderer>? _renderers;     // found when culling first needs them
    AnimatorController? _controller;
    bool _usesRest;
    PlayingLayer[] _layers = [];
    int _rests;
    bool _isAdvancing;
    float[] _values = [];           // the parameters' current values

    [Setting]
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            value?.Link();
            _controller = value;
            if (SceneObject.ActiveInHierarchy) Rebuild();
        }
    }

    [Setting] public float Speed { get; set; } = 1;

    /// <summary>When true, the animator ignores the time scale.</summary>
    [Setting] public bool IsUnscaled { get; set; }

    [Setting] public AnimatorCulling Culling { get; set; }

    private protected override void OnActivity(bool active)
    {
        if (active) Rebuild();
    }

    /// <summary>
    /// Returns to the entry states, the default parameters and weights, and the pose from before the first frame. It allocates nothing.
    /// </summary>
    public void Restart()
    {
        _pose.ShowRest();
        for (var i = 0; i < _values.Length; i++) _values[i] = _controller!.Parameters[i].Default;
        foreach (var layer in _layers) layer.Restart();
    }

    /// <summary>Starts anew and finds the animated components again, since the objects below may have changed.</summary>
    void Rebuild()
    {
        if (_usesRest) _pose.ShowRest();
        _usesRest = _controller?.RestPose == true;
        _pose.Clear();
        _bindings.Clear();
        _renderers = null;
        _layers = [];
        _values = [];
        if (!_controller.IsAlive()) return;
        _values = Array.ConvertAll(_controller.Parameters, p => p.Default);
        _layers = [.. _controller.Layers.Where(l => l.States.Length > 0).Select(l => new PlayingLayer(this, l))];
    }

    /// <summary>Whether time moves in the fixed steps, not once a frame.</summary>
    [Setting] public bool FollowsFixedSteps { get; set; }

    protected internal override void FixedStep()
    {
        if (FollowsFixedSteps) Animate(Clock.FixedDelta);
    }

    internal override void Animate()
    {
        if (!FollowsFixedSteps) Animate(IsUnscaled ? Clock.UnscaledDelta : Clock.Delta);
    }

    void Animate(double seconds)
    {
        var isSeen = Culling == AnimatorCulling.AlwaysAnimate || IsSeen();
        if (isSeen || Culling != AnimatorCulling.CullCompletely) Advance(seconds, showsPose: isSeen);
    }

    /// <summary>
    /// Advances an enabled animator by this time and applies its pose now, in addition to what frames do. Called by an event of a clip
    /// that it plays, it does nothing.
    /// </summary>
    public void Advance(double seconds) => Advance(seconds, showsPose: true);

    bool IsSeen()
    {
        if (_renderers == null)
        {
            _renderers = [];
            SceneObject.GetAllBelow(_renderers, activeOnly: false);
        }
        foreach (var renderer in _renderers)
            if (renderer.WasSeen) return true;
        return _renderers.Count == 0;
    }

    void Advance(double seconds, bool showsPose)
    {
        if (_rests > 0 || _isAdvancing) return;
        _isAdvancing = true;
        try
        {
            var delta = seconds * Speed;
            foreach (var layer in _layers)
            {
                if (!Plays(layer)) break;       // an event stopped it
                layer.Advance(delta, showsPose);
                _pose.EndLayer(_usesRest);
            }
            if (showsPose) _pose.Apply(_usesRest);
        }
        finally
        {
            _isAdvancing = false;
        }
    }

    // ---- states

    /// <summary>Switches to the state immediately. An unknown state is ignored.</summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0) => LayerAt(layer)?.Play(state, normalizedTime);

    /// <summary>The layer's current state; empty if nothing plays. During a transition it is the source state.</summary>
    public AnimatorStateInfo Current(int layer = 0) => LayerAt(layer)?.Info ?? new AnimatorStateInfo("", 0, 0);

    public bool IsInTransition(int layer = 0) => LayerAt(layer)?.IsInTransition == true;

    public bool HasState(string state, int layer = 0) => LayerAt(layer)?.Has(state) == true;

    public float GetLayerWeight(int layer) => LayerAt(layer)?.Weight ?? 0;

    /// <summary>A layer of weight 0 moves nothing, but its states and events go on.</summary>
    public void SetLayerWeight(int layer, float weight) => LayerAt(layer)?.Weight = Math.Clamp(weight, 0, 1);

    PlayingLayer? LayerAt(int index) => (uint)index < (uint)_layers.Length ? _layers[index] : null;

    // ---- parameters; setting an unknown one is ignored, and reading it gives 0

    public bool HasParameter(string parameter) => _controller?.IndexOf(parameter) >= 0;

    public float GetFloat(string parameter) => IndexOf(parameter) is >= 0 and var index ? _values[index] : 0;

    public void SetFloat(string parameter, float value)
    {
        if (IndexOf(parameter) is >= 0 and var index) _values[index] = value;
    }

    public int GetInt(string parameter) => (int)GetFloat(parameter);

    public void SetInt(string parameter, int value) => SetFloat(parameter, value);

    public bool GetFlag(string parameter) => GetFloat(parameter) != 0;

    public void SetFlag(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    /// <summary>Sets a trigger. It stays set until a transition consumes it.</summary>
    public void SetTrigger(string parameter) => SetFlag(parameter, true);

    public void ResetTrigger(string parameter) => SetFlag(parameter, false);

    int IndexOf(string parameter) => _values.Length == 0 ? -1 : _controller!.IndexOf(parameter);

    // ---- used by timelines

    /// <summary>Suspends the controller while a timeline's track animates the object. Each call needs its EndRest.</summary>
    internal void Rest() => _rests++;

    internal void EndRest()
    {
        if (--_rests == 0 && SceneObject.ActiveInHierarchy) Restart();
    }

    // ---- used by PlayingLayer

    internal bool Plays(PlayingLayer layer) => IsOn && Array.IndexOf(_layers, layer) >= 0;

    internal float SpeedOf(AnimatorState state) => state.SpeedParameter == null ? 1 : GetFloat(state.SpeedParameter);

    internal bool Meets(AnimatorTransition transition)
    {
        foreach (var condition in transition.Conditions)
            if (!condition.Holds(_values)) return false;
        return true;
    }

    internal void TakeTriggers(AnimatorTransition transition)
    {
        foreach (var condition in transition.Conditions)
            if (_controller!.Parameters[condition.Parameter].Kind == ParameterKind.Trigger) _values[condition.Parameter] = 0;
    }

    internal StateBinding Bind(AnimatorState state)
    {
        if (_bindings.TryGetValue(state, out var binding)) return binding;
        binding = new StateBinding(state, Transform, _pose);
        _bindings[state] = binding;
        return binding;
    }
}
