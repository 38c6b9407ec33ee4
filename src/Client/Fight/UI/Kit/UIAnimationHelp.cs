using Engine;
using Engine.Animating;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>Plays one of a floating text's animations, chosen at random, fades its outline along, and reports the end.</summary>
sealed class UIAnimationHelp : Behaviour
{
    /// <summary>What the end callback gets.</summary>
    public object? m_param;

    /// <summary>The names of the animator's states to choose from.</summary>
    [Setting] public string[] m_animaList = [];

    Action<object?>? m_animationHelpEnd;
    Animator? anima;
    Graphic? m_txt;
    Outline? m_outLine;
    Shadow? m_shadow;
    bool m_bPlay;
    float m_curTime, m_maxTime;

    public static UIAnimationHelp? Get(SceneObject target) => target.GetBelow<UIAnimationHelp>(activeOnly: false);

    public void Init()
    {
        if (anima != null) return;
        anima = Get<Animator>();
        m_txt = SceneObject.GetBelow<Graphic>(activeOnly: false);
        m_outLine = m_txt?.Get<Outline>();
        m_shadow = m_txt?.Get<Shadow>();
    }

    /// <summary>The object must be active. Without a state to play, the end comes after the length of the last one.</summary>
    public void Play(Action<object?>? end)
    {
        if (anima == null) return;
        m_animationHelpEnd = end;
        m_bPlay = true;
        m_curTime = 0;
        if (m_animaList.Length == 0) return;
        var state = m_animaList[Random.Shared.Next(m_animaList.Length)];
        if (!anima.HasState(state)) return;
        anima.Enabled = true;
        anima.Play(state);
        anima.Advance(0);
        m_maxTime = anima.Current().Length;
    }

    protected override void Step()
    {
        if (!m_bPlay) return;
        var outline = new Color(0, 0, 0, m_txt?.Color.A ?? 1);
        m_outLine?.EffectColor = outline;
        m_shadow?.EffectColor = outline;
        m_curTime += (float)Clock.Delta;
        if (m_curTime <= m_maxTime || m_animationHelpEnd == null) return;
        m_bPlay = false;
        anima!.Enabled = false;
        m_animationHelpEnd(m_param);
    }
}
