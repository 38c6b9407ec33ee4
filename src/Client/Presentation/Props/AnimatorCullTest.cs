using Engine;
using Engine.Animating;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Lets a developer try a culling mode on all animators below it.</summary>
sealed class AnimatorCullTest : Behaviour
{
    [Setting] public AnimatorCulling cullingMode;

    public void OnCullingModeChanged()
    {
        using var animators = PooledList<Animator>.Rent();
        SceneObject.GetAllBelow(animators.Items, activeOnly: false);
        foreach (var animator in animators.Items) animator.Culling = cullingMode;
        Log.RoutineError("scene", $"[AnimatorCullTest] {cullingMode} is set on {animators.Items.Count} animators");
    }
}
