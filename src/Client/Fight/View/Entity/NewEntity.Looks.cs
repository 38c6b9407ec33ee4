using Client.Presentation;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;

namespace ZorvGame;

// Colours and shader swaps. They change the first material of each renderer, which thereby gets a copy of its own.
partial class NewEntity
{
    static readonly ValueId s_tint = "_Tint";

    /// <summary>For each renderer, "_TintColor" and "_Tint" from before the first change.</summary>
    List<(Color TintColor, Color Tint)>? m_originalColorList;
    List<Shader?>? m_originalShaderList;
    List<Tween>? m_color_tweener;
    EntityShaderInfo? _look;

    /// <summary>Writes "_Tint", which RestoreColor leaves alone; only the entity's removal undoes it.</summary>
    public void SetColor(Color color)
    {
        RecordOriginals();
        foreach (var renderer in m_listRenderer)
            if (Has(renderer, s_tint)) renderer.Material.Values.SetColor(s_tint, color);
    }

    /// <summary>Restores "_TintColor", which the looks of SetShader change.</summary>
    public void RestoreColor()
    {
        for (var i = 0; m_originalColorList != null && i < m_listRenderer.Count; i++)
            if (Has(m_listRenderer[i], ShaderMgr.TintColor))
                m_listRenderer[i].Material.Values.SetColor(ShaderMgr.TintColor, m_originalColorList[i].TintColor);
    }

    /// <summary>Brightens the entity, so that it stands out of a darkened scene.</summary>
    public void TweenLight() => TweenHighlight(GlobalColor.SingleLightColor);

    public void TweenNormal() => TweenHighlight(GlobalColor.SingleDefaultColor);

    /// <summary>Ends the highlight at once.</summary>
    public void ShowNormal()
    {
        if (m_color_tweener == null) return;
        KillColorTweens();
        foreach (var renderer in m_listRenderer)
            if (renderer != null) GlobalColor.ShowSingleDefault(renderer);
    }

    /// <summary>
    /// Starts a look (a fade, a flash and so on) in place of the running one, whose callback then never runs. The time is in seconds.
    /// </summary>
    public void SetShader(eShaderType type, Color color, float time, bool bAutoEnd = false, Action? showEnd = null)
    {
        RecordOriginals();
        var look = _look ??= new EntityShaderInfo { entity = this };
        look.type = type;
        look.color = color;
        look.showTime = time;
        look.curTime = 0;
        look.bAutoEnd = bAutoEnd;
        look.showEnd = showEnd;
        ShaderMgr.Instance.AddShader(look);
    }

    /// <summary>Ends the look and restores the shaders, but not the colours.</summary>
    public void RemoveShader()
    {
        if (_look == null) return;
        RestoreShader();
        ShaderMgr.Instance.RemoveShader(m_hid);

        // A flash that is cut short would stay at its strength.
        foreach (var renderer in m_listRenderer)
            if (Has(renderer, ShaderMgr.TwinkleBlend)) renderer.Material.Values.SetFloat(ShaderMgr.TwinkleBlend, 0);
    }

    public void RestoreShader()
    {
        for (var i = 0; m_originalShaderList != null && i < m_listRenderer.Count; i++)
            if (m_listRenderer[i] != null && m_originalShaderList[i] is { } shader) m_listRenderer[i].Material.Shader = shader;
    }

    void ResetLook()
    {
        RemoveShader();
        RestoreColor();
        for (var i = 0; m_originalColorList != null && i < m_listRenderer.Count; i++)
            if (Has(m_listRenderer[i], s_tint)) m_listRenderer[i].Material.Values.SetColor(s_tint, m_originalColorList[i].Tint);
        ShowNormal();
    }

    void RecordOriginals()
    {
        if (m_originalColorList != null || !IsInited()) return;
        m_originalColorList = m_listRenderer.ConvertAll(static renderer =>
            (ColorOf(renderer, ShaderMgr.TintColor), ColorOf(renderer, s_tint)));
        m_originalShaderList = m_listRenderer.ConvertAll(static renderer => renderer.OrNull()?.SharedMaterialAt(0)?.Shader);
    }

    void TweenHighlight(Color color)
    {
        m_color_tweener ??= [];
        KillColorTweens();
        foreach (var renderer in m_listRenderer)
            if (renderer != null) m_color_tweener.Add(GlobalColor.TweenSingleColor(renderer, color));
    }

    void KillColorTweens()
    {
        foreach (var tween in m_color_tweener!) tween.Kill();
        m_color_tweener.Clear();
    }

    static bool Has(Renderer renderer, ValueId name) => renderer != null && renderer.SharedMaterialAt(0)?.Has(name) == true;

    static Color ColorOf(Renderer renderer, ValueId name) =>
        Has(renderer, name) ? renderer.SharedMaterialAt(0)!.Get(name).Color : Color.White;
}
