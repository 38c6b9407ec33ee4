/*
 * Checks the Lua module lpeg by matching small patterns against short texts. The constructor
 * registers the module and copies its functions into globals, so that a case can write P or Ct
 * without a prefix. It also defines the Lua function all, which turns every result of an
 * expression into one line of text that C# can compare. Mistakes in patterns, grammars and
 * callbacks must arrive as a LuaException whose message says what is wrong.
 */
using Engine.Lua.Modules;
using Xunit;

namespace Engine.Lua.Tests.Modules;

public sealed class PatternTests : Scripted
{
    public PatternTests()
    {
        Lpeg.AddTo(Env);
        // The function all uses table.pack because its n also counts nils, so a match that returns
        // 1, 3, nil, 5 gives "1 3 nil 5". Tables are unpacked and written in braces, at any depth,
        // but only their numbered items show; a named group has to be read by its name, as in the
        // case that ends in .name.
        Run("""
            lpeg = require "lpeg"
            Cmt, Cf, Cb = lpeg.Cmt, lpeg.Cf, lpeg.Cb
            P, R, S, V, C, Cc, Cg, Cp, Cs, Ct, match = lpeg.P, lpeg.R, lpeg.S, lpeg.V, lpeg.C, lpeg.Cc, lpeg.Cg, lpeg.Cp, lpeg.Cs, lpeg.Ct, lpeg.match
            digit, word = R"09", R("az", "AZ")^1
            function all(...)
                local parts = table.pack(...)
                for i = 1, parts.n do parts[i] = type(parts[i]) == "table" and "{" .. all(table.unpack(parts[i])) .. "}" or tostring(parts[i]) end
                return table.concat(parts, " ")
            end
            """);
    }

    /// <summary>
    /// Without captures, match returns the position after the match, so 'ab' in 'abc' gives 3. With
    /// captures it returns their values instead. In the case with Cmt, the callback gets 3 as the
    /// position after '12' and returns 4, which skips the 'x'; "12" * 2 gives 24, the nil is kept,
    /// and Cp then reports 4. The case with Cf folds 1, then 2 * 3, then 4 * 5 into 27. In the case
    /// with two groups named 'open', Cb takes the outer one, because the inner one lies within a
    /// capture that is already closed.
    /// </summary>
    [Theory]
    [InlineData("match('ab', 'abc')", "3")]
    [InlineData("match('ab', 'acb')", "nil")]
    [InlineData("match(P(2), 'a') or match(P(-1), 'x') or match(false, 'x')", "nil")]
    [InlineData("match(P(-1), '') + match(true, 'x') + match(P(0), '')", "3")]
    [InlineData("match(digit^1, '123a')", "4")]
    [InlineData("match(digit^-2, '123a')", "3")]
    [InlineData("match(digit^4, '123a')", "nil")]
    [InlineData("match((P'ab' + 'a')^0 * 'b', 'abaab')", "nil")]             // repetition doesn't backtrack
    [InlineData("match((P'ab' + 'a') * 'c', 'ac')", "3")]
    [InlineData("match((1 - P'c')^0, 'aac')", "3")]
    [InlineData("match(#P'a' * 1, 'ab')", "2")]
    [InlineData("match(-P'a' * 1, 'ab')", "nil")]
    [InlineData("match((digit + S'+-')^1, '1+2-x')", "5")]
    [InlineData("match(P''^0 * (P'a'^-1)^3, 'a')", "2")]                       // loops over an empty match terminate
    [InlineData("match('b', 'abc', 2)", "3")]
    [InlineData("match('c', 'abc', -1)", "4")]
    [InlineData("match(C(word) * ' ' * C(word), 'Ann Bo')", "Ann Bo")]
    [InlineData("match(C(C(digit) * digit), '12')", "12 1")]
    [InlineData("match(Cp() * 'ab' * Cp() * Cc(nil, 5), 'ab')", "1 3 nil 5")]
    [InlineData("match((C'a' * 'x' + C'a' * 'b'), 'ab')", "a")]
    [InlineData("match(Ct((C(digit) * P','^-1)^0), '1,2,3')", "{1 2 3}")]
    [InlineData("match(Ct(Cg(word, 'name') * '=' * Cg(digit)), 'a=5').name", "a")]
    [InlineData("match(Ct(Ct(C'a') * C'b'), 'ab')", "{{a} b}")]
    [InlineData("match(Cs((digit / { ['1'] = 'one', ['3'] = 3 } + 1)^0), 'a1 b2 c3!')", "aone b2 c3!")]
    [InlineData("match(C(digit) * C(digit) / '%2%1%0%%', '12')", "2112%")]
    [InlineData("match(C(digit) * C(digit) / 2 * (P'x' / 0), '12x')", "2")]
    [InlineData("match((C(digit) * '+' * C(digit)) / function(a, b) return a + b, 'sum' end, '1+2')", "3 sum")]
    [InlineData("match(P{ 'sum', sum = V'value' * ('+' * V'sum')^0, value = digit^1 + '(' * V'sum' * ')' } * -1, '1+(22+3)+4')", "11")]
    [InlineData("match(P{ '(' * (1 - S'()' + V(1))^0 * ')' }, '(a(b)c)d')", "8")]
    [InlineData("P'a':match('ab')", "2")]
    [InlineData("match(Cmt(C(digit^1), function(text, at, n) return #text == 3 and at + 1, n * 2, nil end) * Cp(), '12x')", "24 nil 4")]
    [InlineData("match(Cmt(word, function(_, _, whole) return whole == 'no' end) + C(word), 'yes')", "yes")]
    [InlineData("match('a' * P(function(_, at) return at == 2 end) * C'b', 'ab')", "b")]
    [InlineData("match(Cf(C(digit) * (',' * Cg(C(digit) * C(digit)))^0, function(sum, a, b) return sum + a * b end), '1,23,45')", "27")]
    [InlineData("match(Cg(S'[(' , 'open') * C(Cg(Cc'inner', 'open')) * Cb'open' * Cp(), '[')", " [ 2")]
    [InlineData("match(Cg(P'='^1, 'mark') * ':' * Cmt(C(P'='^1) * Cb'mark', function(_, _, a, b) return a == b end) * Cp(), '==:==')", "6")]
    [InlineData("match((1 - lpeg.B'ab')^0, 'xaby')", "4")]
    [InlineData("match(lpeg.locale().alpha^1 * lpeg.locale({}).space * lpeg.Carg(2), 'ab ', 1, 'x', 'y')", "y")]
    [InlineData("lpeg.type(P'a'), lpeg.type({}), lpeg.type'a'", "pattern nil nil")]
    public void Matches(string expression, string expected) => Assert.Equal(expected, Run($"return all({expression})")[0]);

    /// <summary>
    /// A position returned to Cmt must lie within the text, and 9 doesn't for a text of one
    /// character. The first item of a grammar names its start rule, which must exist. The last
    /// grammar calls itself before it consumes anything, so it would never end; it has to stop with
    /// an error that scripts can catch.
    /// </summary>
    [Theory]
    [InlineData("P(coroutine.create(print))", "a thread can't be a pattern")]
    [InlineData("match(Cb'x', 'a')", "there is no group 'x' before this")]
    [InlineData("match(Cmt(1, function() return 9 end), 'a')", "returned no valid position")]
    [InlineData("match(V'x', 'x')", "there is no rule 'x' here")]
    [InlineData("P{ 'x', y = P'y' }", "the grammar has no rule 'x'")]
    [InlineData("match(P'a' / '%2', 'a')", "there is no value %2")]
    [InlineData("match(P{ V(1) * 'a' }, 'a')", "stack overflow")]
    public void Tells_what_is_wrong(string expression, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaException>(() => Run($"return {expression}")).Message);
}
