using System.Globalization;
using System.Text.RegularExpressions;
using Client.Common;

namespace Client.UI.Facade;

// Functions of strings and times that Lua lacks. They have no target.
static partial class ZVUINew
{
    public static bool StringContains(string str, string pattern) => str.Contains(pattern, StringComparison.Ordinal);

    public static string StringReplace(string str, string old_str, string? new_str) =>
        str.Replace(old_str, new_str, StringComparison.Ordinal);

    /// <summary>The non-empty matches of a .NET regular expression.</summary>
    public static List<string> Matches(string input_text, string pattern) =>
        [.. Regex.Matches(input_text, pattern).Select(match => match.Value).Where(text => text != "")];

    /// <summary>The text of hexadecimal code points, such as "1f44d-1f3fd".</summary>
    public static string GetConvertedString(string inputString) =>
        string.Concat(inputString.Split('-')
            .Select(point => char.ConvertFromUtf32(int.Parse(point, NumberStyles.HexNumber, CultureInfo.InvariantCulture))));

    public static string GetMonthDayTimeTelve(long unix_time) => Util.GetFormatTime(unix_time);

    public static string GetTimeString(long unix_time) => Util.GetTimeString(unix_time);
}
