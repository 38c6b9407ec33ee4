using Client.App;
using Engine;
using Engine.Drawing;

namespace Client.Presentation;

/// <summary>The cycle for scenes with baked light. Without Const.NEED_DAYNIGHT it only sets the tint to white.</summary>
sealed class DayNightControllerBakery : DayNightCycle
{
    protected override void FirstStep()
    {
        if (Const.NEED_DAYNIGHT) base.FirstStep();
        else Globals.Values.SetColor(TintName, Color.White);
    }
}
