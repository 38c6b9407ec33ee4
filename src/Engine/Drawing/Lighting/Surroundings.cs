using System.Numerics;

namespace Engine.Drawing.Lighting;

/// <summary>
/// The scene's light and fog, as global shader values. By default, sun and sky add up to white on a face that looks upwards.
/// </summary>
public static class Surroundings
{
    /// <summary>The direction in which the sunlight travels, in world space.</summary>
    public static Vector3 LightDirection
    {
        get;
        set
        {
            field = value;
            SetDirection("_LightDirection", value);
        }
    }

    /// <summary>The sunlight that reaches flat ground.</summary>
    public static Color Light
    {
        get;
        set
        {
            field = value;
            Globals.Values.SetColor("_LightColor", value);
        }
    }

    public static Vector3 FillDirection
    {
        get;
        set
        {
            field = value;
            SetDirection("_FillDirection", value);
        }
    }

    /// <summary>A second directional light; black by default.</summary>
    public static Color FillLight
    {
        get;
        set
        {
            field = value;
            Globals.Values.SetColor("_FillColor", value);
        }
    }

    /// <summary>The light of the sky.</summary>
    public static Color AmbientLight
    {
        get;
        set
        {
            field = value;
            Globals.Values.SetColor("_AmbientColor", value);
        }
    }

    /// <summary>Baked light, which a renderer chooses by its LightmapIndex.</summary>
    public static List<Texture?> Lightmaps { get; } = [];

    public static bool Fog
    {
        get;
        set
        {
            field = value;
            Globals.Values.SetKeyword("_FOG", value);
            SendFog();
        }
    }

    public static Color FogColor
    {
        get;
        set
        {
            field = value;
            SendFog();
        }
    }

    public static FogMode FogMode
    {
        get;
        set
        {
            field = value;
            SendFog();
        }
    }

    public static float FogDensity
    {
        get;
        set
        {
            field = value;
            SendFog();
        }
    }

    /// <summary>The distances from the camera at which linear fog begins and is complete.</summary>
    public static (float Start, float End) FogRange
    {
        get;
        set
        {
            field = value;
            SendFog();
        }
    }

    /// <summary>The default of Light: a warm afternoon sun.</summary>
    public static Color Sunlight => new(0.4f, 0.34f, 0.22f);

    /// <summary>The default of AmbientLight: a cool sky.</summary>
    public static Color Skylight => new(0.6f, 0.66f, 0.78f);

    internal static void Reset()
    {
        LightDirection = new Vector3(0.7f, -1, 0.58f);
        Light = Sunlight;
        AmbientLight = Skylight;
        FillDirection = new Vector3(-0.7f, -0.3f, -0.5f);
        FillLight = Color.Black;
        Fog = false;
        FogColor = new Color(0.5f, 0.5f, 0.5f);
        FogMode = FogMode.Linear;
        FogDensity = 0.01f;
        FogRange = (0, 300);
        Lightmaps.Clear();
    }

    static void SetDirection(ValueId name, Vector3 direction) =>
        Globals.Values.SetVector(name, new Vector4(Vector3.Normalize(direction), 0));

    static void SendFog()
    {
        var power = FogMode switch { FogMode.Exponential => 1, FogMode.ExponentialSquared => 2, _ => 0 };
        Globals.Values.SetColor("_FogColor", FogColor.WithAlpha(Fog ? 1 : 0));
        Globals.Values.SetVector("_FogRange",
            new Vector4(FogRange.Start, 1 / MathF.Max(FogRange.End - FogRange.Start, 1e-5f), FogDensity, power));
    }
}
