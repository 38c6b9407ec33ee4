using Engine.Animating;
using Engine.Objects;

namespace Client.UI.Widgets.Small;

/// <summary>Reads the parameters of the animator on this object or below, for debugging.</summary>
sealed class AnimInfoShowUtility : Behaviour
{
    public Animator? cacheAnimator;
    public int layerCount, paraCount = 2;
    public List<string> statesShow = [], Paras = [];

    protected override void FirstStep()
    {
        cacheAnimator = SceneObject.GetBelow<Animator>();
        if (cacheAnimator == null) return;
        layerCount = cacheAnimator.Controller?.Layers.Length ?? 0;
        paraCount = cacheAnimator.Controller?.Parameters.Length ?? 0;
    }

    protected override void Step()
    {
        if (cacheAnimator != null) statesShow.Clear();
    }

    /// <summary>A parameter's value; null for a trigger.</summary>
    public object? GetParas(string name, ParameterKind kind) => kind switch
    {
        ParameterKind.Float => cacheAnimator?.GetFloat(name),
        ParameterKind.Int => cacheAnimator?.GetInt(name),
        ParameterKind.Flag => cacheAnimator?.GetFlag(name),
        _ => null,
    };
}
