using Engine;
using Engine.Objects;

namespace Samples;

/// <summary>Shows in the window's title how often each kind of step has come.</summary>
sealed class StepCounter : Behaviour
{
    int _frame, _late, _fixed;

    protected override void FixedStep() => _fixed++;

    protected override void Step() => _frame++;

    protected override void LateStep()
    {
        _late++;
        if (_late % 10 == 0) Host.Window.Title = $"{_frame} frame steps, {_late} late steps, {_fixed} fixed steps";
    }
}
