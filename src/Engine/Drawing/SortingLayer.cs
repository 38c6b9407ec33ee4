using System.Globalization;

namespace Engine.Drawing;

/// <summary>Sorting layers have decimal names: "0" lies below "1". Any other name is layer 0.</summary>
static class SortingLayer
{
    public static short Number(string name) =>
        short.TryParse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : (short)0;
}
