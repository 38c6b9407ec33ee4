using Engine.Drawing;
using Engine.Drawing.Pipeline;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>Keeps a copy of each view's blurred background, so that a view that returns to the front needs no new grab.</summary>
sealed class KawaseMaskCacheManager : Behaviour
{
    public Dictionary<string, RenderTexture> m_RTCache = [];

    readonly ValueId m_PropName = KawaseGrabPassFeature.GrabPassName;

    /// <summary>Binds the view's cached background as "_GrabPassTexture". An unknown name changes nothing.</summary>
    public void SetCurMask(string viewName)
    {
        if (m_RTCache.TryGetValue(viewName, out var mask)) Globals.Values.SetTexture(m_PropName, mask);
    }

    /// <summary>Caches the current grab under PostProcessingManager.ViewName. Without a grab, the request stays open.</summary>
    public void ImmediateCache()
    {
        if (!Globals.Values.TryGet(m_PropName, out var value) || !value.Texture.IsAlive()) return;
        var source = value.Texture;
        var name = PostProcessingManager.ViewName ?? "";
        if (!m_RTCache.TryGetValue(name, out var mask))
        {
            mask = new RenderTexture(source.Width, source.Height, 0) { Name = name };
            m_RTCache[name] = mask;
        }
        if (mask != source) Blitter.Blit(source, mask);
        PostProcessingManager.NeedCache = false;
    }

    public void Clear()
    {
        Globals.Values.TryGet(m_PropName, out var bound);
        foreach (var mask in m_RTCache.Values)
        {
            if (mask == bound.Texture) Globals.Values.Remove(m_PropName);
            mask.DestroyNow();
        }
        m_RTCache.Clear();
        PostProcessingManager.NeedCache = false;
    }

    // Cameras draw after the late steps. While a grab is pending, the bound texture is still the previous view's.
    protected override void LateStep()
    {
        if (PostProcessingManager.NeedCache && !PostProcessingManager.IsGrabPending) ImmediateCache();
    }

    protected override void OnDestroy() => Clear();
}
