/*
 * Checks the Lua module rapidjson by running short scripts and comparing what json.encode and
 * json.decode give back. The constructor registers the module in Env and keeps it in the Lua
 * global json, which the test scripts call. xUnit runs the constructor before each case. Encoding
 * reports trouble by raising a Lua error, while decoding returns nil and a reason, so the two
 * kinds of failure are tested differently.
 */
using Engine.Lua.Modules;
using Xunit;

namespace Engine.Lua.Tests.Modules;

public sealed class JsonTests : Scripted
{
    public JsonTests()
    {
        // The module must be registered before the next line, whose require looks it up by name.
        RapidJson.AddTo(Env);
        Run("json = require 'rapidjson'");
    }

    /// <summary>
    /// A table becomes an array or an object by its keys: { 1, nil, 3 } keeps its gap as null, but
    /// { [3] = 'c' } becomes an object with the key "3". A float without a fraction loses its
    /// point, so 3.0 is written as 3. The expected text is trimmed because one raw literal starts
    /// with a space, which parts its first quote from the delimiter.
    /// </summary>
    [Theory]
    [InlineData("{ 1, 2.5, 3.0, -0.1, 1e300, 9223372036854775807, math.mininteger }",
        "[1,2.5,3,-0.1,1E+300,9223372036854775807,-9223372036854775808]")]
    [InlineData("{ a = { b = { true, false, json.null } } }", """{"a":{"b":[true,false,null]}}""")]
    [InlineData("{ {}, json.array(), json.array({}), json.object({ 5 }) }", """[{},[],[],{"1":5}]""")]
    [InlineData("{ [2] = 'b', [1] = 'a' }", """["a","b"]""")]
    [InlineData("{ 1, nil, 3 }", "[1,null,3]")]
    [InlineData("{ [3] = 'c' }", """{"3":"c"}""")]
    [InlineData("{ [1.5] = 'c' }", """{"1.5":"c"}""")]
    [InlineData("'é城😀/<\\n\\t\\r\\\"\\\\\\0\\31\\127'", """ "é城😀/<\n\t\r\"\\\u0000\u001f""" + "\u007f\"")]
    [InlineData("nil", "null")]
    [InlineData("tostring(json.null)", "\"null\"")]
    public void Encodes(string value, string expected) => Assert.Equal(expected.Trim(), Eval($"json.encode({value})"));

    /// <summary>
    /// These are a function, a C# object, a boolean key, NaN and a table that contains itself.
    /// pcall returns false and then the message, and select(2, ...) keeps the message.
    /// </summary>
    [Theory]
    [InlineData("print")]
    [InlineData("{ Animal() }")]
    [InlineData("{ [true] = 1 }")]
    [InlineData("0/0")]
    [InlineData("(function() local t = {}; t.t = t; return t end)()")]
    public void Refuses_what_has_no_JSON(string value) =>
        Assert.Contains("bad argument #1 to 'encode'", Eval($"select(2, pcall(json.encode, {value}))"));

    /// <summary>Lua keeps these keys in the table's hash part, in an order that differs from key to key.</summary>
    [Fact]
    public void A_table_with_indexes_and_names_loses_no_name() => Run("""
        for i = 1, 200 do
            local name = "name" .. i
            local t = { [name] = "b", [1] = 1, [2] = 2, [3] = 3, [4] = 4, [5] = 5, [6] = 6 }
            assert(json.decode(json.encode(t))[name] == "b", json.encode(t))
        end
        """);

    /// <summary>The first table has 41 items and the length 2^40. The second holds one table 2^60 times.</summary>
    [Theory]
    [InlineData("local t = json.array(); for i = 40, 0, -1 do t[1 << i] = 1 end; assert(#t == 1 << 40)")]
    [InlineData("local t = ('x'):rep(1000); for _ = 1, 60 do t = { t, t } end")]
    public void Refuses_a_small_table_whose_text_would_have_no_end(string making) =>
        Assert.Contains("more than 64 MiB", (string)Run($"{making}; return select(2, pcall(json.encode, t))")[0]!);

    [Theory]
    [InlineData("""{"a":{"b":[true,false,null,""]},"c":[]}""")]
    [InlineData("""[1,2.5,-5,9223372036854775807,{},[[]],"é\n\"\\/"]""")]
    [InlineData("5")]
    public void Reads_what_it_wrote(string text)
    {
        // Passed as a global rather than pasted into the script, so that Lua doesn't interpret the
        // backslashes and quotes of the JSON text.
        Env.Globals.Set("text", text);
        Run("value = json.decode(text)");
        // The function same needs both loops: the first finds values of a that b lacks or has
        // differently, the second finds keys that only b has.
        Assert.True((bool)Run("""
            local function same(a, b)
                if type(a) ~= "table" then return a == b end
                for k, v in pairs(a) do if not same(v, b[k]) then return false end end
                for k in pairs(b) do if a[k] == nil then return false end end
                return true
            end
            return same(value, json.decode(json.encode(value)))
            """)[0]!);
        // Only the first case has an object with two keys. In the second, {} must come back as {}
        // although a plain empty Lua table is encoded as [], so decoding has to keep the two
        // apart.
        if (!text.Contains("\"c\"")) Assert.Equal(text, Eval("json.encode(value)"));       // tables have no order
    }

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[1,]")]
    [InlineData("[1] 2")]
    [InlineData("'a'")]
    [InlineData("\"\\ud800\"")]
    public void Tells_why_a_text_is_no_JSON(string text)
    {
        Env.Globals.Set("text", text);
        // Joining the two types shows in one comparison that decode returned nil with a text as
        // the reason, and raised no error.
        Assert.Equal("nil string",
            Eval("(function() local value, reason = json.decode(text); return type(value) .. ' ' .. type(reason) end)()"));
        // Nesting this deep must also end in nil. A parser that recursed without a limit could
        // exhaust the stack, which ends a .NET process and can't be caught.
        Env.Globals.Set("text", new string('[', 100_000));
        Assert.Equal("nil", Eval("json.decode(text)"));
    }
}
