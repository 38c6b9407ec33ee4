/*
 * Checks the Lua module ffi, which gives scripts C types and memory laid out as in C, but no way
 * to native code. The constructor registers the module, declares two structs and creates the
 * globals a, b and p, which the expressions in the test cases read and change. One group of cases
 * compares sizes, conversions and copies with the results of C. The others expect a Lua error for
 * access out of bounds, for declarations that aren't understood and for types nested too deep.
 */
using Engine.Lua.Modules;
using Xunit;

namespace Engine.Lua.Tests.Modules;

public sealed class MemoryTests : Scripted
{
    public MemoryTests()
    {
        Ffi.AddTo(Env);
        // In struct point, kind is followed by 7 unused bytes so that x starts at 8, which makes
        // 24 bytes. An area has 48 bytes of corners, 8 of name, full at 56 and big at 58, and is
        // padded from 60 to 64 because its doubles need a multiple of 8. The length 3 replaces the
        // ? of b, giving 12 bytes.
        Run("""
            ffi = require "ffi"
            ffi.cdef [[
                /* a place */ struct point { int8_t kind; double x, y; };     // with a gap before x
                typedef struct { struct point corners[2]; char name[8]; bool full; uint16_t big; } area;
            ]]
            a = ffi.new("area")
            b = ffi.new("int[?]", 3)
            p = ffi.new("struct point", 1, 2, 3)
            """);
    }

    /// <summary>
    /// Integers keep their low bits: 300 becomes 300 - 256 = 44 as int8_t, and 65537 becomes 1 as
    /// uint16_t. Fractions are cut towards zero. Indexes start at 0, so b[2] is the last item,
    /// still zero, and #b + b[2] is 3. In a Lua table the items count from 1, so { p, { x = 9 } }
    /// fills corners[0] and corners[1].
    /// </summary>
    [Theory]
    [InlineData("ffi.sizeof('struct point') .. ' ' .. ffi.sizeof('area') .. ' ' .. "
        + "ffi.sizeof('unsigned long long[2][3]') .. ' ' .. ffi.sizeof(b)",
        "24 64 48 12")]
    [InlineData("ffi.new('int8_t', 300) .. ' ' .. ffi.new('uint32_t', -1) .. ' ' .. ffi.new('int', -2.9) .. ' ' .. ffi.new('float', 0.1)",
        "44 4294967295 -2 0.10000000149012")]
    [InlineData("p.kind + p.x + p.y", "6.0")]
    [InlineData("#b + b[2]", "3")]
    [InlineData("ffi.new('int[3]', { 5, 6 })[1]", "6")]
    [InlineData("(function() a.corners[1].y = 5; a.corners[0] = p; local c = a.corners; return c[1].y + c[0].y end)()", "8.0")]
    [InlineData("(function() a.name = 'Ann'; a.full = 5; a.big = 65537; return ffi.string(a.name) .. tostring(a.full) .. a.big end)()",
        "Anntrue1")]
    [InlineData("(function() ffi.copy(b, 'abcdefgh'); ffi.fill(b, 2, 120); return ffi.string(b, 9) end)()", "xxcdefgh\0")]
    [InlineData("ffi.new('area', { corners = { p, { x = 9 } }, name = 'long enough' }).corners[1].x", "9.0")]
    public void Values_are_as_in_C(string expression, string expected) => Assert.Equal(expected, Eval(expression));

    [Fact]
    public void Types_deep_in_each_other_do_no_harm()
    {
        // Each pass wraps both the type and the value once more, so they match down to T0. The
        // pcall must return false: the refusal has to arrive as a Lua error, since running out of
        // stack would end the process.
        Run("""
            ffi.cdef "typedef struct { int a; } T0;"
            local value = { a = 1 }
            for i = 1, 50000 do
                ffi.cdef(("typedef struct { T%d a; } T%d;"):format(i - 1, i))
                value = { a = value }
            end
            assert(not pcall(ffi.new, "T50000", value))
            """);
        // A plain sum shows that the environment still runs scripts after the error.
        Assert.Equal("3", Eval("1 + 2"));
    }

    /// <summary>
    /// The message names the array whose bound was crossed: [0][3] fails in the inner int[3], [2]
    /// in the outer int[2][3]. For b the length given at creation counts, so it's called int[3].
    /// The repeated 'struct {' and '[1]' check that deep nesting in a declaration is refused with
    /// an ordinary error as well.
    /// </summary>
    [Theory]
    [InlineData("b[3]", "int[3] has no item 3: they go from 0 to 2")]
    [InlineData("b[-1]", "has no item -1")]
    [InlineData("b.x", "'x' is no index")]
    [InlineData("p.z", "struct point has no field 'z'")]
    [InlineData("ffi.string(b, 13)", "there are only 12 bytes")]
    [InlineData("ffi.copy(b, ('x'):rep(13))", "13 bytes don't fit into 12")]
    [InlineData("ffi.new('int*')", "'*' isn't understood after 'int'")]
    [InlineData("ffi.cdef 'int system(const char*);'", "'system' isn't understood")]
    [InlineData("ffi.new('int[2000000000]')", "bad argument #1 to 'new'")]
    [InlineData("ffi.new('char[2000000000]')", "takes more than")]
    [InlineData("ffi.cdef(('struct {'):rep(100000))", "isn't understood")]
    [InlineData("ffi.new('int' .. ('[1]'):rep(100000))", "isn't understood")]
    [InlineData("ffi.new('int[2][3]')[0][3]", "int[3] has no item 3")]
    [InlineData("ffi.new('int[2][3]')[2]", "int[2][3] has no item 2")]
    [InlineData("ffi.load('c')", "native code is out of scripts' reach")]
    [InlineData("ffi.C.system('ls')", "native code is out of scripts' reach")]
    public void What_leads_out_is_refused(string expression, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaException>(() => Run($"return {expression}")).Message);
}
