using System.Collections;
using System.Numerics;
using Client.Common;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.Tweens;

namespace Client.UI.Kit;

/// <summary>A label pops to a large size, runs through some texts and shrinks back. The component then removes itself.</summary>
sealed class MyFontAnimation : Behaviour
{
    public Callback? animationOver;

    KitLabel? m_label;
    int m_from_font = 16, m_to_font = 48;
    float m_font_duration = 1, m_text_duration = 1;
    List<string> m_text_list = [];
    Tween _scaling;

    public void Init(KitLabel? label, int from_font, int to_font, float font_duration, IEnumerable<string> texts, float text_duration)
    {
        m_label = label;
        m_from_font = from_font;
        m_to_font = to_font;
        m_font_duration = font_duration;
        m_text_list = [.. texts];
        m_text_duration = text_duration;
    }

    public void UnInit()
    {
        Init(null, 16, 48, 1, [], 1);
        animationOver = null;
    }

    public void Play()
    {
        if (m_label != null) StartRoutine(Run(m_label));
        else AnimationOver();
    }

    IEnumerator Run(KitLabel label)
    {
        var rect = label.RectTransform;
        var before = (label.Overflow, label.FontSize, rect.Pivot, rect.SizeDelta, rect.LocalScale, rect.LocalPosition);
        var middle = rect.ToWorld(new Vector3(rect.Rect.Center, 0));
        var small = new Vector3(m_to_font == 0 ? 0 : (float)m_from_font / m_to_font);
        label.FontSize = m_to_font;
        label.Overflow = KitOverflow.ResizeFreely;
        rect.Pivot = new Vector2(0.5f);
        rect.Position = middle;
        rect.LocalScale = small;
        _scaling = rect.TweenScale(Vector3.One, m_font_duration);
        yield return Wait.Seconds(m_font_duration);

        for (var start = Clock.RealTime; m_text_list.Count > 0;)
        {
            var share = m_text_duration > 0 ? (Clock.RealTime - start) / m_text_duration : 1;
            label.Content = m_text_list[share < 1 ? (int)(share * m_text_list.Count) : ^1];
            if (share >= 1) break;
            yield return null;
        }

        _scaling.Kill();
        rect.LocalScale = Vector3.One;
        _scaling = rect.TweenScale(small, m_font_duration);
        yield return Wait.Seconds(m_font_duration);

        _scaling.Kill();
        label.FontSize = before.FontSize;
        label.Overflow = before.Overflow;
        rect.Pivot = before.Pivot;
        rect.SizeDelta = before.SizeDelta;
        rect.LocalScale = before.LocalScale;
        rect.LocalPosition = before.LocalPosition;
        m_label = null;          // so that the removal leaves the restored scale alone
        AnimationOver();
        Destroy();
    }

    void AnimationOver()
    {
        var callback = animationOver;
        animationOver = null;
        callback?.Invoke();
    }

    protected override void OnDisable()
    {
        StopRoutines();
        _scaling.Kill();
        if (m_label != null) m_label.Transform.LocalScale = Vector3.One;
    }
}
