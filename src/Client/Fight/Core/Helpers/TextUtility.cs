using System.Globalization;
using System.Text;

namespace ZorvGame;

/// <summary>Formats texts in a builder that each thread reuses.</summary>
static class TextUtility
{
    const int s_StringBuilderCapacity = 1024;

    [ThreadStatic] static StringBuilder? cacheStringBuilder;

    public static string Format(string format, params ReadOnlySpan<object?> arguments)
    {
        // The builder is taken out while in use, because an argument's ToString may format too.
        var builder = cacheStringBuilder ?? new StringBuilder(s_StringBuilderCapacity);
        cacheStringBuilder = null;
        var text = builder.Clear().AppendFormat(CultureInfo.InvariantCulture, format, arguments).ToString();
        cacheStringBuilder = builder;
        return text;
    }
}
