using Client.Presentation;
using Engine;
using Engine.Drawing.Lighting;
using Engine.Objects;

namespace FGame;

/// <summary>The fight game's cycle, which also drives a sun and a fill light.</summary>
sealed class DayNightController : DayNightCycle
{
    [Setting] public DirectionalLight? sun, fillLight;
    [Setting] public Color dayColor = Color.White, nightColor = new Color32(116, 185, 248);
    [Setting] public Color fillDayColor = Color.White, fillNightColor = new Color32(186, 155, 236);
    [Setting] public float maxIntensity = 1.3f, minIntensity = 0.5f;
    [Setting] public float maxFillIntensity = 0.8f, minFillIntensity = 0.1f;

    protected override void Apply(float daylight)
    {
        Shine(sun, minIntensity, maxIntensity, nightColor, dayColor);
        Shine(fillLight, minFillIntensity, maxFillIntensity, fillNightColor, fillDayColor);
        base.Apply(daylight);

        void Shine(DirectionalLight? light, float least, float most, Color night, Color day)
        {
            if (light == null) return;
            var boost = 1 + NightShare;
            light.Intensity = currentTimeOfDay <= NightShare
                ? float.Lerp(least, boost * most, daylight)
                : float.Lerp(boost * least, most, daylight);
            light.Color = Color.Lerp(night, day, daylight).WithAlpha(1);
        }
    }
}
