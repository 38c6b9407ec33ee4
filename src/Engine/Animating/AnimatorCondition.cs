/*
 * Turns condition text into a parameter index, an operator character and a number, so that Holds
 * needs no name lookup when it tests an animator's values. The index refers to the controller's
 * Parameters, so their order must not change after parsing.
 */
using System.Globalization;

namespace Engine.Animating;

/// <summary>A comparison of a parameter with a number.</summary>
readonly record struct AnimatorCondition(int Parameter, char Test, float Value)
{
    /// <summary>
    /// The spaces belong to the separators, which puts the deciding character at index 1: '!' for "
    /// != ".
    /// </summary>
    static readonly string[] s_tests = [" != ", " > ", " < ", " = "];

    public static AnimatorCondition Parse(string text, AnimatorController controller)
    {
        foreach (var test in s_tests)
        {
            if (text.Split(test) is not [var name, var number]) continue;
            return float.TryParse(number, CultureInfo.InvariantCulture, out var value)
                ? new AnimatorCondition(IndexOf(controller, name), test[1], value)
                : throw new FormatException($"the condition '{text}' needs a number at its end");
        }
        // Without an operator, "open" means open != 0 and "!open" means open = 0.
        return text.StartsWith('!')
            ? new AnimatorCondition(IndexOf(controller, text[1..]), '=', 0)
            : new AnimatorCondition(IndexOf(controller, text), '!', 0);
    }

    static int IndexOf(AnimatorController controller, string parameter) =>
        controller.IndexOf(parameter) is >= 0 and var index ? index : throw new FormatException($"there is no parameter '{parameter}'");

    public bool Holds(float[] values)
    {
        var value = values[Parameter];
        return Test switch
        {
            '>' => value > Value,
            '<' => value < Value,
            '=' => value == Value,
            _ => value != Value,
        };
    }
}
