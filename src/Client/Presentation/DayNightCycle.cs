using Engine;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Objects;

namespace Client.Presentation;

/// <summary>The slow cycle from night to day and back. Once a second it tints the ambient light, the fog and "_DayNightColor".</summary>
abstract class DayNightCycle : Behaviour
{
    protected const string TintName = "_DayNightColor";

    // The three shares of the way from night to day, in seconds.
    [Setting] public float updateDayRateInSeconds = 60;
    [Setting] public float updateNightRateInSeconds = 60;
    [Setting] public float updateAllDayRateInSeconds = 120;

    /// <summary>The position in the cycle: 0 is night, 1 is day.</summary>
    [Setting] public float currentTimeOfDay;

    /// <summary>The direction in which the position moves: 1 or -1.</summary>
    [Setting] public int flag = 1;

    [Setting] public Color ambientDayColor = new Color32(156, 156, 156), ambientNightColor = new Color32(39, 67, 106);
    [Setting] public Color fogDayColor = new Color32(215, 242, 255), fogNightColor = new Color32(15, 47, 80);
    [Setting] public Color goDayColor = new Color32(215, 242, 255), goNightColor = new Color32(15, 47, 80);

    public float secondsInFullDay => updateDayRateInSeconds + updateNightRateInSeconds + updateAllDayRateInSeconds;

    protected float NightShare => updateNightRateInSeconds / secondsInFullDay;

    /// <summary>Shows the tint of the current position, and then moves the position by one second.</summary>
    public void UpdateCycle()
    {
        if (secondsInFullDay <= 0) return;
        var time = currentTimeOfDay;
        var night = NightShare;
        var day = updateDayRateInSeconds / secondsInFullDay;
        var boost = night + day;
        if (time <= night) boost = night;
        else if (time <= night + day) boost = day;
        Apply(Math.Clamp(time * (1 + boost), 0, 1));
        currentTimeOfDay += flag / secondsInFullDay;
        if (currentTimeOfDay >= 1) flag = -1;
        else if (currentTimeOfDay <= 0) flag = 1;
    }

    protected override void FirstStep()
    {
        UpdateCycle();
        CallLater(nameof(UpdateCycle), 1, 1);
    }

    /// <param name="daylight">0 is full night, 1 full day.</param>
    protected virtual void Apply(float daylight)
    {
        Surroundings.AmbientLight = Color.Lerp(ambientNightColor, ambientDayColor, daylight).WithAlpha(1);
        Surroundings.FogColor = Color.Lerp(fogNightColor, fogDayColor, daylight).WithAlpha(1);
        Globals.Values.SetColor(TintName, Color.Lerp(goNightColor, goDayColor, daylight));
    }
}
