using System.Numerics;

namespace Engine.Drawing;

/// <summary>The scene's light and fog, published as global shader values.</summary>
public static class Surroundings
{
    static Vector3 s_lightDirection;
    static Color s_light, s_ambient, s_fogColor;
    static bool s_fog;
    static float s_fogStart, s_fogEnd;

    /// <summary>The direction in which the light travels, in world space.</summary>
    public static Vector3 LightDirection
    {
        get => s_lightDirection;
        set => Globals.Values.SetVector("_LightDirection", new Vector4(Vector3.Normalize(s_lightDirection = value), 0));
    }

    public static Color Light
    {
        get => s_light;
        set => Globals.Values.SetColor("_LightColor", s_light = value);
    }

    /// <summary>Light that reaches all surfaces equally.</summary>
    public static Color AmbientLight
    {
        get => s_ambient;
        set => Globals.Values.SetColor("_AmbientColor", s_ambient = value);
    }

    public static bool Fog
    {
        get => s_fog;
        set
        {
            s_fog = value;
            SetFog();
        }
    }

    public static Color FogColor
    {
        get => s_fogColor;
        set
        {
            s_fogColor = value;
            SetFog();
        }
    }

    /// <summary>Distances from the camera at which the fog begins and is complete.</summary>
    public static (float Start, float End) FogRange
    {
        get => (s_fogStart, s_fogEnd);
        set
        {
            (s_fogStart, s_fogEnd) = value;
            SetFog();
        }
    }

    /// <summary>Restores the defaults.</summary>
    internal static void Reset()
    {
        (LightDirection, Light, AmbientLight) = (new Vector3(0.3f, -1, 0.6f), new Color(0.7f, 0.7f, 0.7f), new Color(0.4f, 0.4f, 0.4f));
        (s_fog, s_fogColor, s_fogStart, s_fogEnd) = (false, new Color(0.5f, 0.5f, 0.5f), 0, 300);
        SetFog();
    }

    static void SetFog()
    {
        Globals.Values.SetColor("_FogColor", s_fogColor.WithAlpha(s_fog ? 1 : 0));
        Globals.Values.SetVector("_FogRange", new Vector4(s_fogStart, 1 / MathF.Max(s_fogEnd - s_fogStart, 1e-5f), 0, 0));
    }
}
