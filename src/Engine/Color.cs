/*
 * Holds a colour as four floats, with arithmetic that treats each channel by itself, and parses
 * colours from text. Nothing here clamps, so products and blends can leave the range 0 to 1.
 * TryParse brings hex digits and names alike to one packed number, 0xRRGGBBAA, which is split into
 * channels in a single place.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Red, green, blue and alpha from 0 to 1, not premultiplied.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    static readonly Dictionary<string, uint> s_names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["aqua"] = 0x00ffffff, ["black"] = 0x000000ff, ["blue"] = 0x0000ffff, ["brown"] = 0xa52a2aff,
        ["cyan"] = 0x00ffffff, ["darkblue"] = 0x0000a0ff, ["fuchsia"] = 0xff00ffff, ["green"] = 0x008000ff,
        ["grey"] = 0x808080ff, ["lightblue"] = 0xadd8e6ff, ["lime"] = 0x00ff00ff, ["magenta"] = 0xff00ffff,
        ["maroon"] = 0x800000ff, ["navy"] = 0x000080ff, ["olive"] = 0x808000ff, ["orange"] = 0xffa500ff,
        ["purple"] = 0x800080ff, ["red"] = 0xff0000ff, ["silver"] = 0xc0c0c0ff, ["teal"] = 0x008080ff,
        ["white"] = 0xffffffff, ["yellow"] = 0xffff00ff,
    };

    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => new(0, 0, 0, 0);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    public readonly Vector4 ToVector() => new(R, G, B, A);

    /// <summary>
    /// t isn't limited to 0 to 1: at 1.5, a channel going from 0 to 1 gives 1.5.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) =>
        new(float.Lerp(a.R, b.R, t), float.Lerp(a.G, b.G, t), float.Lerp(a.B, b.B, t), float.Lerp(a.A, b.A, t));

    /// <summary>Reads "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or a name such as "orange"; anything else gives transparent black.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = Clear;
        uint rgba;
        if (text.StartsWith("#"))
        {
            var digits = text[1..];
            // The length must be judged from the text, because the number loses leading zeros:
            // "#00f" and "#00000f" both parse to 15.
            if (digits.Length is not (3 or 4 or 6 or 8)) return false;
            if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out rgba)) return false;
            // Without alpha digits the colour is opaque: "#f80" parses to 0xf80 and becomes 0xf80f
            // here.
            if (digits.Length is 3 or 6) rgba = digits.Length == 3 ? rgba << 4 | 0xf : rgba << 8 | 0xff;
            // Short forms double each digit, as 0xf * 0x11 is 0xff: 0xf80f becomes 0xff8800ff.
            if (digits.Length <= 4)
                rgba = (rgba >> 12 & 0xf) * 0x11000000 | (rgba >> 8 & 0xf) * 0x110000 | (rgba >> 4 & 0xf) * 0x1100 | (rgba & 0xf) * 0x11;
        }
        else if (!s_names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out rgba)) return false;
        color = new Color((rgba >> 24) / 255f, (rgba >> 16 & 0xff) / 255f, (rgba >> 8 & 0xff) / 255f, (rgba & 0xff) / 255f);
        return true;
    }
}
