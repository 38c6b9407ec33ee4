using System.Numerics;
using System.Runtime.InteropServices;
using Client.Diagnostics;
using Client.UI.Facade;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Objects;
using Engine.Tweens;

namespace Client.WorldMap;

/// <summary>
/// Draws the route of a worker or a march as a strip on the ground, with a marker at each end. The object needs a LineRenderer, a
/// TextureOffsetAnimation, and the children "start_point" and "end_point" with sprite renderers.
/// </summary>
sealed class RTSBattlePath : Behaviour
{
    /// <summary>The world height of every strip.</summary>
    const float Height = 0.002f;

    /// <summary>A smaller share of a leg would be lost when it is added to a float near 1, and resampling would never end.</summary>
    const float SmallestStep = 1e-6f;

    static readonly ValueId s_mainTexture = "_MainTex";
    static readonly GradientKey<float>[] m_default_alphakey = [new(0, 1), new(1, 1)];

    [Setting] public List<Texture?> m_texture_list = [];
    [Setting] public List<Sprite?> m_start_point_texture_list = [];
    [Setting] public List<Sprite?> m_end_point_texture_list = [];

    /// <summary>Materials that AddSubMaterial draws over the strip's own.</summary>
    [Setting] public List<Material?> m_sub_material_list = [];

    readonly GradientKey<float>[] m_gradient_alpha = new GradientKey<float>[3];
    LineRenderer m_line_renderer = null!;
    TextureOffsetAnimation? m_tex_off_anim;
    Transform? m_start_point_trans, m_end_point_trans;
    SpriteRenderer? m_start_point_renderer, m_end_point_renderer;
    Vector3 m_start_end_point_origin_scale;
    List<Vector3>? m_cur_points;
    Tween m_alpha_tween;
    float m_init_width_mul;
    bool m_start_end_point_visible, m_hiding, m_has_set_gradient;

    /// <summary>The distance between the strip's points, in world units.</summary>
    internal float m_segment { get; private set; } = 0.005f;

    protected override void Awake() => FindParts();

    /// <summary>A line below a hidden object gets its route before it wakes, so SetWayPoint calls this too.</summary>
    void FindParts()
    {
        if (m_line_renderer is not null) return;
        m_line_renderer = Require<LineRenderer>();
        m_tex_off_anim = Get<TextureOffsetAnimation>();
        m_start_point_trans = ZVUI.GetTrans(Transform, "start_point");
        m_end_point_trans = ZVUI.GetTrans(Transform, "end_point");
        m_start_point_renderer = m_start_point_trans?.Get<SpriteRenderer>();
        m_end_point_renderer = m_end_point_trans?.Get<SpriteRenderer>();
        m_init_width_mul = m_line_renderer.WidthMultiplier;
        m_start_end_point_origin_scale = m_start_point_trans?.LocalScale ?? Vector3.One;
    }

    // ---- the route

    /// <summary>Takes world positions, and overwrites their heights in the given array.</summary>
    public void SetWayPoint(Vector3[]? points)
    {
        if (points != null) SetWayPoint(points.AsSpan());
    }

    internal void SetWayPoint(Span<Vector3> points)
    {
        FindParts();
        if (points.IsEmpty)
        {
            m_line_renderer.PointCount = 0;
            return;
        }
        foreach (ref var point in points) point.Y = Height;
        (m_cur_points ??= []).Clear();
        for (var i = 1; i < points.Length; i++)
        {
            var from = points[i - 1];
            var leg = points[i] - points[i - 1];
            var step = MathF.Max(m_segment / leg.Length(), SmallestStep);
            for (var share = 0f; share < 1; share += step) m_cur_points.Add(from + leg * share);
        }
        m_cur_points.Add(points[^1]);
        m_line_renderer.SetPoints(CollectionsMarshal.AsSpan(m_cur_points));
        if (!m_start_end_point_visible) return;
        m_start_point_trans?.Position = m_cur_points[0];
        m_end_point_trans?.Position = m_cur_points[^1];
    }

    /// <summary>Takes effect at the next SetWayPoint.</summary>
    public void SetPathSegment(float segment)
    {
        if (segment > 0) m_segment = segment;
        else Debuger.LogError($"The path line {SceneObject.Path} needs a segment length above 0, not {segment}");
    }

    // ---- the markers

    public void SetStartEndPointVisible(bool visible)
    {
        m_start_end_point_visible = visible;
        m_start_point_trans?.SceneObject.Active = visible;
        m_end_point_trans?.SceneObject.Active = visible;
    }

    public void SetStartEndPointTexture(int index)
    {
        m_start_point_renderer?.Sprite = m_start_point_texture_list[index];
        m_end_point_renderer?.Sprite = m_end_point_texture_list[index];
    }

    public void SetStartPointPosition(float x, float y, float z)
    {
        if (m_start_end_point_visible) m_start_point_trans?.Position = new Vector3(x, y, z);
    }

    public void SetStartEndPointScale(float scale)
    {
        m_start_point_trans?.LocalScale = m_start_end_point_origin_scale * scale;
        m_end_point_trans?.LocalScale = m_start_end_point_origin_scale * scale;
    }

    // ---- the strip's look

    public void SetPathColor(float r, float g, float b, float a)
    {
        var color = new Color(r, g, b, a);
        m_line_renderer.StartColor = color;
        m_line_renderer.EndColor = color;
        if (m_has_set_gradient) SetAlphaKeys(m_gradient_alpha, stepped: true);
    }

    public void SetPathTexture(int index) => m_line_renderer.Properties.SetTexture(s_mainTexture, m_texture_list[index]);

    /// <summary>The texture keeps its proportions: a wider strip repeats it less often.</summary>
    public void SetPathWidth(float width)
    {
        m_line_renderer.WidthMultiplier = width;
        m_tex_off_anim?.TilingXMultiplier = m_init_width_mul / width;
    }

    public void AddSubMaterial()
    {
        if (m_sub_material_list.Count > 0) m_line_renderer.SharedMaterials = [m_line_renderer.SharedMaterial, .. m_sub_material_list];
    }

    public void RemoveSubMaterial()
    {
        if (m_sub_material_list.Count > 0) m_line_renderer.SharedMaterials = [m_line_renderer.SharedMaterial];
    }

    /// <summary>
    /// Gives the strip `alpha` up to the share `percent` of its length, and `end_alpha` from there on. The alphas of the first call stay
    /// until ClearGradient; later calls only move the step. NaN, the progress on a route of length 0, counts as 1.
    /// </summary>
    public void SetGradientAlpha(float percent, float alpha, float start_alpha, float end_alpha)
    {
        if (m_cur_points == null) return;
        percent = float.IsNaN(percent) ? 1 : MathF.Max(percent, 0);
        var keys = m_gradient_alpha;
        if (m_has_set_gradient)
        {
            start_alpha = keys[0].Value;
            alpha = keys[1].Value;
            end_alpha = keys[2].Value;
        }
        // The last key stays behind the step, or a percent above 1 would show the whole strip again.
        keys[0] = new(0, start_alpha);
        keys[1] = new(percent, alpha);
        keys[2] = new(MathF.Max(percent, 1), end_alpha);
        SetAlphaKeys(keys, stepped: true);
        m_has_set_gradient = true;
    }

    public void ClearGradient()
    {
        SetAlphaKeys(m_default_alphakey, stepped: false);
        m_has_set_gradient = false;
    }

    void SetAlphaKeys(GradientKey<float>[] keys, bool stepped)
    {
        var gradient = m_line_renderer.Gradient;
        gradient.SetKeys(gradient.ColorKeys, keys);
        gradient.IsStepped = stepped;
    }

    // ---- showing and hiding

    public void Show()
    {
        KillTweenAlpha();
        m_hiding = false;
        SceneObject.Active = true;
        SetRenderersColor(1);
    }

    public void Hide()
    {
        KillTweenAlpha();
        m_hiding = true;
        SceneObject.Active = false;
    }

    /// <summary>Does nothing unless the line is hidden or fading out.</summary>
    public void FadeIn(float time, float end_alpha, int ease)
    {
        if (!m_hiding) return;
        Show();
        m_alpha_tween = Tween.Feed(0, end_alpha, time, SetRenderersColor).SetEase((Ease)ease).SetOwner(this);
    }

    /// <summary>Hides the line at the end. Does nothing if it is hidden or fading out already.</summary>
    public void FadeOut(float time, float end_alpha, int ease)
    {
        if (m_hiding) return;
        m_hiding = true;
        KillTweenAlpha();
        Action<float> setAlpha = m_has_set_gradient ? SetRenderEndColor : SetRenderersColor;
        m_alpha_tween = Tween.Feed(1, end_alpha, time, setAlpha).SetEase((Ease)ease).SetOwner(this).OnComplete(Hide);
    }

    void KillTweenAlpha() => m_alpha_tween.Kill();

    void SetRenderersColor(float alpha)
    {
        var color = m_line_renderer.StartColor.WithAlpha(alpha);
        m_line_renderer.StartColor = color;
        m_line_renderer.EndColor = color;
        SetMarkersAlpha(alpha);
    }

    /// <summary>Fades only the part that is still ahead.</summary>
    void SetRenderEndColor(float alpha)
    {
        m_line_renderer.EndColor = m_line_renderer.EndColor.WithAlpha(alpha);
        SetMarkersAlpha(alpha);
    }

    void SetMarkersAlpha(float alpha)
    {
        m_start_point_renderer?.Color = Color.White.WithAlpha(alpha);
        m_end_point_renderer?.Color = Color.White.WithAlpha(alpha);
    }
}
