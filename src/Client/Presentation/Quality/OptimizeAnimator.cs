using Client.Common;
using Engine.Animating;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Client.Presentation.Quality;

/// <summary>Disables each animator below it while no camera sees any of that animator's renderers.</summary>
sealed class OptimizeAnimator : Behaviour
{
    readonly record struct AnimationNode(Animator animator, List<Renderer> renders);

    /// <summary>The check runs in every frame whose number is a multiple of this.</summary>
    [Setting] public int UpdateIntervalFrame = 1;

    readonly List<AnimationNode> m_nodes = [];

    /// <summary>Collects the active animators and their active renderers anew.</summary>
    public void Init()
    {
        Clear();
        foreach (var animator in new Each<Animator>(Transform, Reach.Active))
        {
            var renders = new List<Renderer>();
            animator.SceneObject.GetAllBelow(renders);
            if (renders.Count > 0) m_nodes.Add(new AnimationNode(animator, renders));
        }
    }

    public void Clear() => m_nodes.Clear();

    public void UpdateAnimator()
    {
        m_nodes.RemoveAll(static node => node.animator == null);
        foreach (var (animator, renders) in m_nodes) animator.Enabled = renders.Exists(static renderer => renderer.WasSeen);
    }

    protected override void Awake() => Init();

    protected override void Step()
    {
        if (UpdateIntervalFrame <= 1 || Clock.Frame % UpdateIntervalFrame == 0) UpdateAnimator();
    }
}
