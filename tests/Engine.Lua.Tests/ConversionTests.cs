using System.Numerics;
using Xunit;

namespace Engine.Lua.Tests;

public sealed class ConversionTests : Scripted
{
    [Theory]
    [InlineData("Int(2147483647)", "2147483647")]
    [InlineData("Int(3.0)", "3")]
    [InlineData("Int(100 / 3)", "33")]
    [InlineData("Long(-2.5) + Probe.Byte(255.9) + Probe.Maybe(1.5) + Probe.Sum(1.5, 2.5)", "257")]
    [InlineData("UInt(4294967295)", "4294967295")]
    [InlineData("Long(math.mininteger)", "-9223372036854775808")]
    [InlineData("Long(9007199254740993)", "9007199254740993")]
    [InlineData("ULong(-1)", "-1")]
    [InlineData("Double(0/0) ~= Probe.Double(0/0)", "true")]
    [InlineData("Float(0.5)", "0.5")]
    [InlineData("Bool(nil)", "false")]
    [InlineData("Char('x')", "x")]
    [InlineData("Maybe(nil)", "nil")]
    [InlineData("Maybe(5)", "5")]
    [InlineData("Text('a\\0b 中文') == 'a\\0b 中文'", "true")]
    [InlineData("Text(nil)", "nil")]
    [InlineData("Text(5) .. Probe.Text(2.5) .. Probe.Bytes(7) .. Probe.Char(8)", "52.578")]
    [InlineData("Map({ [5] = 1 })[5]", "1.0")]
    [InlineData("Bytes('\\0\\xff\\x80') == '\\0\\xff\\x80'", "true")]
    [InlineData("Text(('中'):rep(1000)) == ('中'):rep(1000)", "true")]
    [InlineData("Mood(Mood.Angry) == Mood.Angry and Probe.Mood(200)", "200")]
    [InlineData("Flags(deep.space.Flags64.Top)", "1099511627776")]
    [InlineData("Vector(Vector3(1, 2, 3)) == Vector3(1, 2, 3)", "true")]
    [InlineData("Any(Vector3(1, 2, 3)).y", "2.0")]
    [InlineData("Any(print) == print", "true")]
    [InlineData("Any(Probe)", "Probe")]
    [InlineData("TypeOf(3.0)", "Int32")]
    [InlineData("TypeOf(-0.0)", "Int32")]
    [InlineData("TypeOf(2147483648)", "Int64")]
    [InlineData("TypeOf(3.5)", "Double")]
    [InlineData("TypeOf(1e300)", "Double")]
    [InlineData("TypeOf('3')", "String")]
    [InlineData("TypeOf({})", "LuaTable")]
    [InlineData("TypeOf(coroutine.create(print))", "LuaReference")]
    [InlineData("TypeOf(Vector3())", "Vector3")]
    [InlineData("Array({ 4, 5, 6 })[2]", "6")]
    [InlineData("List({ 'a', 'b' }).count", "2")]
    [InlineData("Map({ a = 1.5, b = 2 }).b", "2.0")]
    [InlineData("Map({}).nothing", "nil")]
    [InlineData("Class(Animal)", "Animal")]
    [InlineData("Sum()", "0")]
    [InlineData("Sum(1, 2, 3)", "6")]
    [InlineData("Sum({ 1, 2, 3 }) + Probe.Sum({}) + Probe.Sum(Probe.Array({ 4 }))", "10")]
    [InlineData("Count({ 1, 2, 3 }) + Probe.Count({}, {})", "5")]
    [InlineData("WithDefault(1)", "13")]
    [InlineData("WithDefault(1, nil, 'x')", "9")]
    [InlineData("Limit", "12")]
    [InlineData("Doubler(21)", "42")]
    [InlineData("WriteOnly", "nil")]
    [InlineData("Nonsense", "nil")]
    public void Values_pass_both_ways(string call, string expected) => Assert.Equal(expected, Eval($"Probe.{call}"));

    [Theory]
    [InlineData("Probe.Int(0/0)", "bad argument #1 to 'Probe.Int' (NaN is out of range)")]
    [InlineData("Probe.Int(2^31 + 0.5)", "2147483648 is out of range")]
    [InlineData("Probe.Int(2147483648)", "2147483648 is out of range")]
    [InlineData("Probe.Int(nil)", "whole number expected, got nil")]
    [InlineData("Probe.Int('5')", "whole number expected, got string")]
    [InlineData("Probe.Byte(-1)", "-1 is out of range")]
    [InlineData("Probe.Vector(nil)", "Vector3 expected, got nil")]
    [InlineData("Probe.Text({})", "string expected, got table")]
    [InlineData("Probe.Bool(0)", "boolean expected, got number")]
    [InlineData("Probe.Array({ 1, 'x' })", "item 2: whole number expected, got string")]
    [InlineData("Probe.Map(5)", "table expected, got number")]
    [InlineData("Probe.Speak({}, 1)", "function expected, got table")]
    [InlineData("Dog('rex').Call()", "call it with ':'")]
    [InlineData("Probe.AskOrMinusOne()", "bad argument #1 to 'Probe.AskOrMinusOne' (function expected, got nil)")]
    [InlineData("Dog('rex'):Greet('hey', nil)", "bad argument #2 to 'Animal:Greet' (Animal or string expected, got nil)")]
    [InlineData("Kennel(nil)", "bad argument #1 to 'Kennel' (table expected, got nil)")]
    [InlineData("Probe.Length(nil)", "NullReferenceException")]
    public void Wrong_values_are_errors(string call, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaException>(() => Run($"local x = {call}")).Message);

    [Fact]
    public void Out_and_ref_parameters_are_extra_results()
    {
        Assert.Equal([true, 12, 4], Run("return Probe.Parse('12', 3)"));
        Assert.Equal([7, -1], Run("return Probe.AskOrMinusOne(function() return 7 end), Probe.AskOrMinusOne(function() end)"));
        Assert.Equal(["hey!2", 2], Run("local n; return Probe.Speak(function(times) n = times; return 'hey!', times end, 2), n"));
    }

    [Fact]
    public void Members_answer_to_their_name_and_to_a_small_first_letter()
    {
        var results = Run("""
            local dog = Dog("rex")
            dog.legs, dog.Place = 3, Vector3(1, 2, 3) * 2
            dog.OnCall = function(who) return who.name .. " " .. who:Sound() end
            local called = dog:Call()
            dog.onCall = nil
            return dog.Legs, dog.place.X, called, dog:Call(), dog.owner, Dog.Toy().size, dog.GetType, dog.nothing, dog:ToString() .. dog:ToString(true) .. Animal():ToString()
            """);
        Assert.Equal([3, 2, "rex woof", "", "nobody", 2, null, null, "dog rexDOGEngine.Lua.Tests.Animal"], results);
        Assert.Contains("Animal.Age: it can't be set", Assert.Throws<LuaException>(() => Run("Dog('rex').age = 5")).Message);
        Assert.Contains("Dog.wings: there is no such member", Assert.Throws<LuaException>(() => Run("Dog('rex').wings = 2")).Message);
        Assert.Contains("Animal.Legs: whole number expected, got string",
            Assert.Throws<LuaException>(() => Run("Dog('rex').legs = 'x'")).Message);
    }

    [Fact]
    public void Values_calculate()
    {
        Assert.Equal([new Vector3(3, 4, 5), 5, new Vector3(-2, -4, -6), true, false, true, new Color(0.5f, 1, 1)], Run("""
            local a, b = Vector3(1, 2, 3), Vector3(2, 2, 2)
            local c = Color(1, 1, 1)
            c.r = 0.5
            return a + b, Vector2(3, 4):Length(), -(2 * a), a == b / 2 + Vector3(0, 1, 2), a == b, Vector3(1, 0, 0) == Vector3(1.000001, 0, 0), c
            """));
    }

    [Fact]
    public void Collections_have_their_own_indexes_and_keys()
    {
        var list = new List<string> { "b", "c", "a" };
        var results = ((LuaFunction)Run("""
            return function(list, map, table)
                list:Add("d")
                list[0] = "z"
                list:Sort(function(a, b) return a < b and -1 or a > b and 1 or 0 end)
                local seen = {}
                for i, v in pairs(list) do seen[#seen + 1] = i .. v end
                map.x, map.a = 5, nil
                for k, v in pairs(map) do seen[#seen + 1] = k .. v end
                table.hp = 7
                for k, v in pairs(table) do seen[#seen + 1] = k .. v end
                return #list, #map, map.a, list[#list - 1], unpack(seen)
            end
            """)[0]!).Call(list, new Dictionary<string, float> { ["a"] = 1 }, new System.Collections.Hashtable());
        Assert.Equal([4, 1, null, "z", "0a", "1c", "2d", "3z", "x5.0", "hp7"], results);
    }

    [Theory]
    [InlineData("list:Insert(0, 'z'); list:RemoveAt(1); list:Reverse(); return list[0], list[1], #list", "b z 2")]
    [InlineData("return list:Remove('a'), list:Remove('a'), list:Contains('b'), list:IndexOf('b'), list:IndexOf('a')",
        "True False True 0 -1")]
    [InlineData("map:Add('b', 2); return map:Remove('a'), map:Remove('a'), map:TryGetValue('b')", "True False True 2")]
    [InlineData("return (pcall(map.Add, map, 'a', 2)), (pcall(list.RemoveAt, list, 2)), (map:TryGetValue('b'))", "False False False")]
    [InlineData("list:Clear(); map:Clear(); return #list, #map", "0 0")]
    public void Collections_have_their_usual_methods(string script, string expected)
    {
        var function = (LuaFunction)Run($"return function(list, map) {script} end")[0]!;
        Assert.Equal(expected, string.Join(' ', function.Call(new List<string> { "a", "b" }, new Dictionary<string, float> { ["a"] = 1 })));
    }

    [Fact]
    public void The_same_object_is_the_same_value()
    {
        var dog = new Dog("rex");
        Env.Globals.Set("dog", dog);
        Assert.Equal([true, "found"], Run("local t = { [dog] = 'found' }; return Probe.Any(dog) == dog, t[Probe.Any(dog)]"));
        Assert.Same(dog, Run("return dog")[0]);
    }

    [Fact]
    public void Script_functions_and_tables_are_typed_objects()
    {
        Run("""
            Base = { size = 3, grow = function(a, b) return a + b, "more" end }
            Derived = setmetatable({ 10, 20, name = "derived" }, { __index = Base })
            """);
        using var table = Env.Globals.Get<LuaTable>("Derived")!;
        using var grow = table.Get<LuaFunction>("grow")!;
        Assert.Equal([7, "more"], grow.Call(3, 4));
        Assert.Equal(7.5, grow.As<Func<double, double, double>>()(3.5, 4));
        Assert.Equal([null, 5], Run("return function() end, function() return 5 end").Select(f => ((LuaFunction)f!).As<Func<int?>>()()));
        Assert.Equal((3, 0, 2), (table.Get<int>("size"), table.Get<int>("nothing"), table.Length));
        Assert.Equal([10, 20], table.ToList<int>());
        Assert.Contains(new("name", "derived"), table.ToPairs<object, object>());
        Assert.Same(grow, table.Get<LuaFunction>("grow"));

        Run("Probe.Callback = function() Probe.Counter = 5 end");
        Probe.Callback!();
        Assert.Equal(5, Probe.Counter);
        Assert.True(LuaFunction.Of(Probe.Callback)!.IsAlive);
        Run("saved = Probe.Callback; Probe.Callback = nil; Probe.Callback = saved");
        Assert.Equal(Probe.Callback, Env.Globals.Get<Action>("saved"));
        Probe.Callback = null;
    }
}
