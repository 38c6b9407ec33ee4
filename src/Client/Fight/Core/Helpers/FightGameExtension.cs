/*
 * Turns integers into text with the invariant culture, so the minus sign doesn't vary with the
 * device's language.
 */
using System.Globalization;

namespace ZorvGame;

static class FightGameExtension
{
    public static string ToIntString(this int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The numbers -1 and 20 with the separator "," give "-1,20"; an empty sequence gives the empty
    /// text.
    /// </summary>
    public static string ToArrayString(this IEnumerable<int> numbers, string separator) =>
        string.Join(separator, numbers.Select(ToIntString));
}
