/*
 * Checks which C# overload a Lua call reaches. The scripts call the overloads of Probe and Dog,
 * each of which returns a text that tells it apart, so a wrong choice shows as a wrong text. The
 * cases cover the kinds of arguments, weaker conversions, distinct enums, inherited and hidden
 * overloads, and the error if nothing fits.
 */
using Xunit;

namespace Engine.Lua.Tests;

public sealed class OverloadTests : Scripted
{
    /// <summary>
    /// A string goes to the text overload unless it holds a zero or isn't valid UTF-8, as '\xff'. A
    /// number goes by its value: 5.0 counts as int, 1 &lt;&lt; 40 needs long and 5.5 needs float.
    /// </summary>
    [Theory]
    [InlineData("'5'", "text")]
    [InlineData("'\\xff'", "bytes")]
    [InlineData("'a\\0'", "bytes")]
    [InlineData("5", "int")]
    [InlineData("5.0", "int")]
    [InlineData("1 << 40", "long")]
    [InlineData("5.5", "float")]
    [InlineData("true", "bool")]
    [InlineData("{}", "table")]
    [InlineData("print", "function")]
    [InlineData("Dog('rex')", "Dog")]
    [InlineData("Animal()", "Animal")]
    [InlineData("Vector3()", "Vector3")]
    [InlineData("Probe.Unlisted", "object")]
    public void The_kind_of_each_argument_chooses(string value, string expected)
    {
        Assert.Equal(expected, Eval($"Probe.Set('x', {value})"));
        Assert.Equal("nothing", Eval("Probe.Set('x')"));
    }

    /// <summary>
    /// The second argument decides: nil fits the Animal? of the text overloads but not the bool,
    /// and true fits only the bool. So 7.5 with true must go to the int parameter despite its
    /// fraction.
    /// </summary>
    [Theory]
    [InlineData("Label(7, nil)", "text")]
    [InlineData("Label({ 7 }, Animal())", "texts")]
    [InlineData("Label(7, true)", "number")]
    [InlineData("Label(7.5, true)", "number")]
    [InlineData("Label(7.5, nil)", "text")]
    public void A_number_stands_for_a_text_or_loses_its_fraction_if_nothing_fits_better(string call, string expected) =>
        Assert.Equal(expected, Eval($"Probe.{call}"));

    /// <summary>
    /// Shape.Flat has the value 1 in C#, yet it must not equal 1 in Lua, or Make couldn't tell the
    /// two calls apart.
    /// </summary>
    [Theory]
    [InlineData("Probe.Make(Shape.Flat)", "Flat shape")]
    [InlineData("Probe.Make(1)", "number 1")]
    [InlineData("Probe.Flat == Shape.Flat and Probe.Any(Shape.Flat) == Shape.Flat and Shape.Flat ~= 1", "true")]
    [InlineData("({ [Shape.Flat] = 'key' })[Probe.Flat]", "key")]
    public void Distinct_enums_are_no_numbers(string expression, string expected) => Assert.Equal(expected, Eval(expression));

    /// <summary>As in C#, the class's own overloads come first. What a script leaves out is nil, if no other overload fits.</summary>
    [Theory]
    [InlineData("Eat('bones', true)", "bolts bones")]
    [InlineData("Eat('bones')", "wolfs bones")]
    [InlineData("Eat(2.5)", "eats 2.5 g")]
    [InlineData("Eat()", "chews ")]
    [InlineData("Train(2)", "2 hours")]
    public void A_new_overload_leaves_the_inherited_ones_in_reach(string call, string expected) =>
        Assert.Equal(expected, Eval($"Dog('rex'):{call}"));

    /// <summary>
    /// Animal is listed with Except = "Train", so only Dog's Train(int) remains, and 'sit' is no
    /// number.
    /// </summary>
    [Fact]
    public void An_overload_that_the_base_class_hides_from_scripts_stays_hidden() =>
        Assert.Throws<LuaException>(() => Run("Dog('rex'):Train('sit')"));

    [Fact]
    public void If_none_fits_the_error_lists_them()
    {
        var message = Assert.Throws<LuaException>(() => Run("Probe.Set({}, 5, 6)")).Message;
        // The arguments are given by their Lua types and the overloads by their C# signatures;
        // only the start of that list is checked.
        Assert.Contains("Probe.Set: nothing takes (table, number, number). There are: Set(string, string)", message);
    }
}
