using Client.Common.Containers;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.UI.Layout;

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

    /// <summary>Sets the sorting order of all renderers and canvases in the tree, including inactive ones.</summary>
    public static void RealAdjustSortingOrder(Transform root, int sortingorder)
    {
        var all = GetAllBelow<Drawable>(root);
        foreach (var item in all) item.SortingOrder = sortingorder;
        ListPool<Drawable>.Release(all);
    }

    /// <summary>Scales particles from the reference resolution's height to this screen, and starts them.</summary>
    public static void AdaptParticles(Transform root)
    {
        if (UI_root?.Get<CanvasScaler>() is not { } scaler) return;
        var factor = ((RectTransform)scaler.Transform).Rect.Height / scaler.ReferenceResolution.Y;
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
        var animators = GetAllBelow<Animator>(parent);
        foreach (var animator in animators) animator.Play(animator.Current().Name);
        ListPool<Animator>.Release(animators);
    }

    /// <summary>The length in seconds of the longest animation or particle effect in the tree. Looping emitters are ignored.</summary>
    public static float GetAnimtorLength(Transform? parent)
    {
        if (parent == null) return 0;
        var length = 0f;
        var animators = GetAllBelow<Animator>(parent);
        foreach (var animator in animators) length = MathF.Max(length, animator.Current().Length);
        ListPool<Animator>.Release(animators);

        var emitters = GetAllBelow<ParticleEmitter>(parent);
        foreach (var emitter in emitters)
        {
            if (!emitter.Emits || emitter.Loops) continue;
            var life = emitter.Lifetime.Max;
            length = MathF.Max(length, emitter.Delay + (emitter.Rate <= 0 ? life : MathF.Max(emitter.Duration, life)));
        }
        ListPool<ParticleEmitter>.Release(emitters);
        return length;
    }

    /// <summary>Finds all components in the tree, including inactive ones. The caller must release the list to ListPool.</summary>
    static List<T> GetAllBelow<T>(Transform root) where T : class
    {
        var found = ListPool<T>.Get();
        root.SceneObject.GetAllBelow(found, activeOnly: false);
        return found;
    }
}
