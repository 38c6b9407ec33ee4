using Client.Presentation.Props;
using Client.UI.Framework;
using Client.UI.Kit;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;

namespace Client.Common;

/// <summary>Helpers that change all renderers, animators or particle emitters in a tree. Main thread only.</summary>
static partial class Util
{
    const int EffectQueue = 4000;

    /// <summary>Sets render queue and sorting order of the renderers in the tree. Pass -1 to leave a value unchanged.</summary>
    public static void AdjustRenderQueue(Transform root, int RendererQueue, int SortingOrder)
    {
        var renderers = new List<Renderer>();
        GetAllWidget(root, renderers);
        foreach (var renderer in renderers)
        {
            if (SortingOrder != -1) renderer.SortingOrder = SortingOrder;
            if (RendererQueue != -1) SetQueue(renderer, RendererQueue);
        }
    }

    static void SetQueue(Renderer renderer, int queue)
    {
        for (var i = 0; i < renderer.MaterialCount; i++)
            if (renderer.MaterialAt(i) is { } material) material.Queue = queue;
    }

    /// <summary>Sets the sorting order of all renderers and of the older kit's panels, inactive ones too.</summary>
    public static void RealAdjustSortingOrder(Transform root, int sortingorder)
    {
        foreach (var renderer in new Each<Renderer>(root, Reach.All)) renderer.SortingOrder = sortingorder;
        foreach (var panel in new Each<KitPanel>(root, Reach.All)) panel.SortingOrder = sortingorder;
    }

    /// <summary>Like RealAdjustSortingOrder, but a subtree with a ResetSortingOrder gets the order plus its offset.</summary>
    public static void AdjustSortingOrder(Transform? root, int order)
    {
        if (root == null) return;
        RealAdjustSortingOrder(root, order);
        foreach (var marker in new Each<ResetSortingOrder>(root, Reach.All))
            RealAdjustSortingOrder(marker.Transform, order + marker.m_sortorder);
    }

    /// <summary>
    /// Scales particles from the design height to that of the older kit's root, and starts them. Without that root it does nothing.
    /// </summary>
    public static void AdaptParticles(Transform root)
    {
        if (UI_root?.Get<KitRoot>() is not { } kitRoot) return;
        var factor = kitRoot.ActiveHeight / ZVUISettings.DesignSize.Y;
        var emitters = new List<ParticleEmitter>();
        GetAllWidget(root, emitters);
        foreach (var emitter in emitters)
        {
            SetQueue(emitter, EffectQueue);
            emitter.StartSize *= 1 / factor;
            emitter.Play();
        }
    }

    /// <summary>Restarts the current state of every animator in the tree.</summary>
    public static void ReStartAnimtor(Transform? parent)
    {
        if (parent == null) return;
        foreach (var animator in new Each<Animator>(parent, Reach.All)) animator.Play(animator.Current().Name);
    }

    /// <summary>The length in seconds of the longest animation or particle effect in the tree. Looping emitters are ignored.</summary>
    public static float GetAnimtorLength(Transform? parent)
    {
        if (parent == null) return 0;
        var length = 0f;
        foreach (var animator in new Each<Animator>(parent, Reach.All)) length = MathF.Max(length, animator.Current().Length);

        foreach (var emitter in new Each<ParticleEmitter>(parent, Reach.All))
        {
            if (!emitter.Emits || emitter.Loops) continue;
            var life = emitter.Lifetime.Max;
            length = MathF.Max(length, emitter.Delay + (emitter.Rate <= 0 ? life : MathF.Max(emitter.Duration, life)));
        }
        return length;
    }
}
