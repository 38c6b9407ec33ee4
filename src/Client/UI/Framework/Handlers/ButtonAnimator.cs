using Client.Diagnostics;
using Client.UI.Facade;
using Engine.Animating;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>The press animation of a button of the older kit. The button takes its size from an animated child, which this adds.</summary>
sealed class ButtonAnimator : Behaviour
{
    const string ANIMATOR_PATH = "prefab/ui/button_animator";
    const string BUTTON_ON_STATE_NAME = "button_animation_on";

    Animator? m_animator;
    Transform m_button_trans = null!;

    public void OnPress(bool isPressed)
    {
        if (isPressed && m_animator != null) m_animator.Play(BUTTON_ON_STATE_NAME);
    }

    protected override void Awake()
    {
        m_button_trans = Transform;
        if (Get<OnClickHandle>() is null) GiveUp("OnClickHandle");
        else if (ZVUI.AddChild(SceneObject, BuiltIn.Load<SceneObject>(ANIMATOR_PATH)) is not { } child) GiveUp("animator prefab");
        else
        {
            child.Name = "button_animator";
            m_animator = child.Get<Animator>();
        }
    }

    protected override void LateStep()
    {
        if (m_animator != null) m_button_trans.LocalScale = m_animator.Transform.LocalScale with { Z = m_button_trans.LocalScale.Z };
    }

    void GiveUp(string missing)
    {
        Debuger.LogError("ButtonAnimator awake can't find " + missing);
        Destroy();
    }
}
