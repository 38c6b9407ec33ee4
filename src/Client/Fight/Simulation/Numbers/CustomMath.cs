using System.Globalization;
using System.Numerics;

namespace ZorvGame;

/// <summary>Fixed-point sine and cosine of whole degrees, and the text form of vectors in tables.</summary>
static class CustomMath
{
    /// <summary>The cosine of each degree from 0 to 90, cut to three decimals. Battle results depend on these exact values.</summary>
    static ReadOnlySpan<int> Cosines =>
    [
        65536, 65470, 65470, 65404, 65339, 65273, 65142, 65011, 64880, 64684, 64487, 64290, 64094, 63832, 63569, 63242, 62980,
        62652, 62324, 61931, 61538, 61145, 60751, 60293, 59834, 59375, 58851, 58392, 57802, 57278, 56754, 56164, 55574, 54919,
        54329, 53673, 53018, 52297, 51642, 50921, 50200, 49414, 48693, 47906, 47120, 46333, 45481, 44630, 43843, 42991, 42074,
        41222, 40304, 39387, 38469, 37552, 36634, 35651, 34668, 33751, 32768, 31719, 30736, 29687, 28704, 27656, 26607, 25559,
        24510, 23461, 22413, 21299, 20250, 19136, 18022, 16908, 15794, 14680, 13565, 12451, 11337, 10223, 9109, 7929, 6815, 5701,
        4521, 3407, 2228, 1114, 0,
    ];

    public static long GetCos(int degrees)
    {
        var size = Math.Abs(Reduce(degrees));
        return size <= 90 ? Cosines[size] : -Cosines[180 - size];
    }

    public static long GetSin(int degrees)
    {
        var angle = Reduce(degrees);
        var sine = Cosines[Math.Abs(90 - Math.Abs(angle))];
        return angle < 0 ? -sine : sine;
    }

    public static float GetCosLua(int degrees) => FixedMath.ToFloat(GetCos(degrees));

    public static float GetSinLua(int degrees) => FixedMath.ToFloat(GetSin(degrees));

    /// <summary>Reads "x_y_z". Any other number of parts gives the zero vector; a part that is no number throws.</summary>
    public static Vector3 GetVector3(string text) =>
        text.Split('_') is [var x, var y, var z] ? new Vector3(Parse(x), Parse(y), Parse(z)) : Vector3.Zero;

    public static string Vectro3ToStr(Vector3 v) =>
        v == Vector3.Zero ? "0" : string.Create(CultureInfo.InvariantCulture, $"{v.X}_{v.Y}_{v.Z}");

    /// <summary>A size for people to read, in MB from half a megabyte on and in KB below.</summary>
    public static string GetSize(long bytes)
    {
        float kilobytes = bytes / 1024f, megabytes = kilobytes / 1024f;
        return megabytes >= 0.5f
            ? megabytes.ToString("f1", CultureInfo.InvariantCulture) + "MB"
            : kilobytes.ToString("f1", CultureInfo.InvariantCulture) + "KB";
    }

    /// <summary>The same angle between -179 and 180.</summary>
    static int Reduce(int degrees)
    {
        degrees %= 360;
        if (degrees > 180) return degrees - 360;
        return degrees <= -180 ? degrees + 360 : degrees;
    }

    static float Parse(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
