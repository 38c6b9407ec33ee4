using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Meshes;
using Engine.UI.Pointers;

namespace Engine.UI.Controls;

/// <summary>Switches between on and off with each click.</summary>
public class Toggle : UIPart, IPointerClickHandler
{
    const float FadeSeconds = 0.1f;

    bool _checked;

    /// <summary>The graphic that is shown while the toggle is checked.</summary>
    [Setting] public Graphic? Mark { get; set; }
    [Setting] public ToggleTransition Transition { get; set; } = ToggleTransition.Fade;

    [Setting]
    public ToggleGroup? Group
    {
        get;
        set
        {
            if (field.IsAlive()) field.Remove(this);
            field = value;
            if (field.IsAlive()) field.Add(this);
        }
    }

    [Setting]
    public bool Checked
    {
        get => _checked;
        set
        {
            if (_checked == value) return;
            _checked = value;
            if (IsAwake) TurnOffOthers();
            Show(IsOn ? Transition : ToggleTransition.None);
            ValueChanged?.Invoke(value);
        }
    }

    public Action<bool>? ValueChanged { get; set; }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) Checked = !Checked;
    }

    protected override bool WakesHidden => true;

    protected override void Awake() => TurnOffOthers();

    protected override void OnEnable() => Show(ToggleTransition.None);

    protected override bool AlwaysHearsDestroy => true;

    protected override void OnDestroy()
    {
        if (Group.IsAlive()) Group.Remove(this);
    }

    void TurnOffOthers()
    {
        if (_checked && Group.IsAlive()) Group.TurnOffOthers(this);
    }

    void Show(ToggleTransition transition)
    {
        if (!Mark.IsAlive()) return;
        var alpha = _checked ? 1f : 0f;
        Tween.KillAllOf(Mark);
        if (transition == ToggleTransition.None) Mark.Alpha = alpha;
        else Tween.Of(Mark, static g => g.Alpha, static (g, a) => g.Alpha = a, alpha, FadeSeconds);
    }
}
