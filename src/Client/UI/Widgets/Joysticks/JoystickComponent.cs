using System.Numerics;
using Client.Diagnostics;
using Engine.Objects;
using Engine.Rays;
using Engine.Tweens;

namespace Client.UI.Widgets.Joysticks;

/// <summary>Lets scripts switch, hear and fade a GestureJoystick.</summary>
sealed class JoystickComponent : Behaviour
{
    [Setting] public GestureJoystick JoystickScript = null!;
    [Setting] public PolygonArea? Mask1;

    public Action<Vector2>? JoystickExecuted;

    Tween _fade;

    public void Init() => Debuger.LogRoutineError("Init");

    public void ShowJoystick() => SceneObject.Active = true;

    public void HideJoystick()
    {
        SceneObject.Active = false;
        DisActiveJoystick();
    }

    public void ActiveJoystick()
    {
        JoystickScript.Area = Mask1;
        BindJoystickExecuted();
    }

    public void DisActiveJoystick()
    {
        JoystickScript.Area = null;
        UnBindJoystickExecuted();
    }

    public void BindJoystickExecuted()
    {
        if (JoystickExecuted == null) Debuger.LogError("JoystickExecuted 未设置");
        else JoystickScript.Output = offset => JoystickExecuted?.Invoke(offset);
    }

    public void UnBindJoystickExecuted() => JoystickScript.Output = null;

    public void FadeJoystick(float endAlpha, float duration)
    {
        if (duration <= 0)
        {
            Debuger.LogError("Fade time <=0 ??");
            return;
        }
        _fade.Kill();
        _fade = Tween.Feed(JoystickScript.Background.Color.A, endAlpha, duration, SetJoystickAlpha);
    }

    public void SetJoystickAlpha(float alpha)
    {
        var background = JoystickScript.Background;
        var knob = JoystickScript.Knob;
        background.Color = background.Color with { A = alpha };
        knob.Color = knob.Color with { A = alpha };
    }

    protected override void OnDestroy() => _fade.Kill();
}
