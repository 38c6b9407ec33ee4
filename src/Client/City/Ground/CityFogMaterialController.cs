using Client.Resources.Pools;
using Client.UI.Facade;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Objects;
using Engine.Tweens;

namespace Client.City.Ground;

/// <summary>
/// Lifts the city's fog by area, or swaps whole masks on its own renderer or on those of its children. In the mask, blue marks the areas
/// of a delayed unlock, and alpha those that are or were half unlocked.
/// </summary>
sealed class CityFogMaterialController() : RevealMask(new Color32(255, 255, 0, 0), blurRadius: 0.7f)
{
    /// <summary>The green of a half unlocked area.</summary>
    [Setting] public int m_halfUnlockAlpha = 128;

    /// <summary>The fog of area n is on the child at index n - 1.</summary>
    readonly List<Renderer?> _childRenderers = [];
    Tween tweener;

    protected override void Awake()
    {
        base.Awake();
        for (var i = 0; i < Transform.ChildCount; i++) _childRenderers.Add(Transform.Child(i).Get<Renderer>());
    }

    // ---- areas of the mask

    public void UnlockAreas(int[] unlockedIds, bool[] isHalfUnlockd)
    {
        if (unlockedIds.Length > 0) ShowAtOnce(GenNewPixels(unlockedIds, isHalfUnlockd, blink: false), tweener, _startTime);
    }

    public void TweenUnlockAreas(int[] unlockedIds, bool[] isHalfUnlockd, float duration, float delay)
    {
        Write(GenNewPixels(unlockedIds, isHalfUnlockd, blink: delay > 0), blurRed: false);
        SetProgress(0);
        tweener.Kill();
        tweener = Tween.Feed(0, _startTime, duration, time => SetProgress(time * time / 2))
            .SetDelay(delay)
            .SetEase(Ease.Linear)
            .SetOwner(this)
            .OnComplete(static () => Log.Info("city", "Unlocking areas complete."));
    }

    public Color32[] GenNewPixels(int[] unlockedIds, bool[] isHalfUnlocked, bool blink)
    {
        KeepPresentState();
        foreach (ref var pixel in m_last_pixel.AsSpan())
        {
            pixel.B = 0;
            if (pixel.R == 0) pixel.A = 0;
        }
        for (var k = 0; k < unlockedIds.Length; k++)
            foreach (var index in PixelsOf(unlockedIds[k]))
            {
                ref var pixel = ref m_last_pixel[index];
                if (isHalfUnlocked[k] || pixel.G != 255) pixel.A = 255;
                pixel.G = (byte)(isHalfUnlocked[k] ? m_halfUnlockAlpha : 0);
                pixel.B = (byte)(blink ? 255 : 0);
            }
        return m_last_pixel;
    }

    // ---- whole masks, loaded by path

    public void SetFogTexture(string texture_path, float explored_time)
    {
        if (baseRender == null || LoadMask(texture_path) is not { } mask) return;
        baseRender.Properties.Clear();
        Show(baseRender.Properties, mask, explored_time);
    }

    /// <summary>A negative start means the present progress. At the end the named mask, if any, is shown with progress 0.</summary>
    public TweenHandle? TweenFogTexture(string? after_texture_path, float start_explore, float end_explore, float duration) =>
        baseRender == null ? null : Animate(baseRender.Properties, start_explore, end_explore, duration, after_texture_path,
            () => baseRender.Properties);

    /// <summary>
    /// Hides the children below the area's number and shows the others. Returns the last child's renderer, unless all are hidden.
    /// </summary>
    public Renderer? SwitchChildFog(int areaId)
    {
        for (var i = 0; i < _childRenderers.Count; i++) _childRenderers[i]?.SceneObject.Active = i + 1 >= areaId;
        return _childRenderers.Count >= Math.Max(areaId, 1) ? _childRenderers[^1] : null;
    }

    /// <summary>Like SetFogTexture, on the shared material of the children.</summary>
    public void SetChildFogTexture(string texture_path, float explored_time, int areaId)
    {
        if (ChildValues(areaId) is { } values && LoadMask(texture_path) is { } mask) Show(values, mask, explored_time);
    }

    public TweenHandle? TweenChildFogTexture(string? after_texture_path, float start_explore, float end_explore, float duration, int areaId,
        int afterAreaId) =>
        ChildValues(areaId) is { } values
            ? Animate(values, start_explore, end_explore, duration, after_texture_path, () => ChildValues(afterAreaId))
            : null;

    ValueSet? ChildValues(int areaId) => SwitchChildFog(areaId)?.SharedMaterial?.Values;

    /// <param name="showsNext">Gives the values that take the next mask. It is called at the end, and only if that mask has loaded.</param>
    TweenHandle Animate(ValueSet values, float start, float end, float duration, string? nextPath, Func<ValueSet?> showsNext)
    {
        var next = string.IsNullOrEmpty(nextPath) ? null : LoadMask(nextPath);
        if (start < 0) start = values.TryGet(StartExploreTime, out var now) ? now.Float : 0;
        return Tween.Feed(start, end, duration, progress => values.SetFloat(StartExploreTime, progress)).SetOwner(this).OnComplete(() =>
        {
            if (next != null && showsNext() is { } after) Show(after, next, 0);
        });
    }

    static void Show(ValueSet values, Texture mask, float progress)
    {
        values.SetTexture(MaskTex, mask);
        values.SetFloat(StartExploreTime, progress);
    }

    static Texture? LoadMask(string path)
    {
        Texture? mask = null;
        ResMgr.LoadTexture(path, loaded => mask = loaded, is_syn: true);
        return mask;
    }
}
