using Engine.Content;
using Engine.Objects;

namespace Engine.Animating;

/// <summary>An animation state machine. It is shared by all animators that play it, and must not be changed once one does.</summary>
public sealed class AnimatorController : Asset
{
    bool _isLinked;

    public AnimatorParameter[] Parameters { get; set; } = [];
    public AnimatorLayer[] Layers { get; set; } = [];

    /// <summary>
    /// Whether a setting that no playing clip keys returns to the value it had before. Otherwise it keeps its last value.
    /// </summary>
    public bool RestPose { get; set; }

    /// <summary>The distinct clips of all states.</summary>
    public IEnumerable<AnimationClip> Clips =>
        Layers.SelectMany(l => l.States).SelectMany(s => s.Blend.Select(p => p.Clip).Prepend(s.Clip)).OfType<AnimationClip>().Distinct();

    internal static AnimatorController Read(AssetFile file)
    {
        var controller = DataFile.Read<AnimatorController>(file);
        controller.Link();
        return controller;
    }

    /// <summary>The parameter's index, or -1 for an unknown name.</summary>
    internal int IndexOf(string parameter)
    {
        var index = Parameters.Length - 1;
        while (index >= 0 && Parameters[index].Name != parameter) index--;
        return index;
    }

    /// <summary>Resolves the state and parameter names in the transitions. Throws for an unknown name.</summary>
    internal void Link()
    {
        if (_isLinked) return;
        foreach (var layer in Layers)
        {
            if (Array.Find(layer.States, s => s.IsBlend && (IndexOf(s.BlendX) < 0 || IndexOf(s.BlendY) < 0)) is { } blend)
                throw new FormatException($"The blend state '{blend.Name}' needs the names of two parameters in BlendX and BlendY");
            foreach (var transition in layer.Transitions)
            {
                try
                {
                    transition.Source = transition.From == "" ? null : StateOf(layer, transition.From);
                    transition.Target = StateOf(layer, transition.To);
                    transition.Conditions = Array.ConvertAll(transition.If, text => AnimatorCondition.Parse(text, this));
                    transition.HasTrigger = transition.Conditions.Any(c => Parameters[c.Parameter].Kind == ParameterKind.Trigger);
                }
                catch (FormatException e)
                {
                    throw new FormatException($"The transition from '{transition.From}' to '{transition.To}': {e.Message}", e);
                }
            }
        }
        _isLinked = true;
    }

    static AnimatorState StateOf(AnimatorLayer layer, string name) =>
        layer.Find(name)
            ?? throw new FormatException($"there is no state '{name}', only {string.Join(", ", layer.States.Select(s => s.Name))}");
}
