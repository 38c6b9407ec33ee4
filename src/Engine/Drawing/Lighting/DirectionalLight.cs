using Engine.Objects;

namespace Engine.Drawing.Lighting;

/// <summary>
/// Makes its object the scene's sun or fill light, shining along the object's z axis. It writes Surroundings in every frame.
/// A disabled sun leaves the last light in place; a disabled fill light goes out.
/// </summary>
public sealed class DirectionalLight : Behaviour
{
    /// <summary>A filter on the standard sunlight: white at intensity 1 shows every colour as it is.</summary>
    [Setting] public Color Color { get; set; } = Color.White;

    [Setting] public float Intensity { get; set; } = 1;

    /// <summary>A fill light brightens the side that the sun doesn't reach, and casts no shadows.</summary>
    [Setting] public bool IsFill { get; set; }

    protected override void OnEnable() => Shine();

    protected internal override void LateStep() => Shine();

    protected override void OnDisable()
    {
        if (IsFill) Surroundings.FillLight = Color.Black;
    }

    void Shine()
    {
        var light = Color * new Color(Intensity, Intensity, Intensity);
        if (IsFill)
        {
            Surroundings.FillDirection = Transform.Forward;
            Surroundings.FillLight = light * new Color(0.2f, 0.2f, 0.2f);
        }
        else
        {
            Surroundings.LightDirection = Transform.Forward;
            Surroundings.Light = light * Surroundings.Sunlight;
        }
    }
}
