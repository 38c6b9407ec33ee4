using Xunit;

namespace Engine.Lua.Tests;

/// <summary>Scripts that try to escape the sandbox. Each returns what it reached, or false or nil if it failed.</summary>
public sealed class CageTests : Scripted
{
    [Theory]
    [InlineData("io or os.execute or os.exit or os.remove or os.rename or os.getenv or os.tmpname or os.setlocale")]
    [InlineData("dofile or loadfile or package.loadlib or package.searchpath or package.searchers[3]")]
    [InlineData("debug.getregistry or debug.getupvalue or debug.setupvalue or debug.sethook "
        + "or debug.getlocal or debug.setmetatable or debug.getmetatable")]
    [InlineData("pcall(require, 'io') or pcall(require, 'ffi') or package.loaded.io")]
    [InlineData("require('os').execute or require('debug').getregistry or require('package').loadlib")]
    [InlineData("(function() package.path = '/etc/?'; package.cpath = '/tmp/?.so;./?.so'; return pcall(require, 'passwd') end)()")]
    [InlineData("load(string.dump(function() end)) or load(string.dump(function() end), 'x', 'b') or loadstring('\\27Lua')")]
    [InlineData("(function() local code = string.dump(function() end); "
        + "return load(function() local c = code; code = nil; return c end, 'x', 'b') end)()")]
    [InlineData("System or Engine or Pet or Probe.GetType or Dog('rex').GetType or Probe.Any(Dog).Assembly")]
    [InlineData("Probe.Unlisted.GetAsync or Probe.Unlisted.BaseAddress or pcall(function() return Probe.Unlisted() end)")]
    [InlineData("pcall(Probe.Class, 'System.Diagnostics.Process') or pcall(Probe.Class, {})")]
    [InlineData("getmetatable(Dog('rex')) or getmetatable(Dog) or getmetatable(Vector3()) or pcall(setmetatable, Dog, {})")]
    [InlineData("pcall(Dog('rex').Sound, Vector3()) or pcall(Vector3().Length, Dog('rex')) or pcall(Vector3().Length, Color())")]
    [InlineData("pcall(string.rep, 'x', 1 << 27) or pcall(string.rep, 5, '99999999') or pcall(string.rep, '', 1 << 40, 'xx')")]
    [InlineData("pcall(string.pack, ('c9999999'):rep(9), 1, 2, 3, 4, 5, 6, 7, 8, 9)")]
    [InlineData("pcall(Probe.Array, setmetatable({}, { __len = function() return 1 << 40 end })) == nil")]
    [InlineData("#Probe.Array({ [1] = 1, [2] = 1, [4] = 1, [8] = 1, [16] = 1, [32] = 1, [64] = 1, [128] = 1, [256] = 1, [512] = 1, "
        + "[1024] = 1, [2048] = 1, [4096] = 1, [8192] = 1, [16384] = 1, [32768] = 1, [65536] = 1 }) ~= 2")]
    [InlineData("#select(2, pcall(Probe.Throw, ('x'):rep(3 << 20))) > 2 << 20")]
    public void Nothing_leads_out(string attempt) => Assert.True(Run($"return {attempt} or nil")[0] is null or false);

    /// <summary>Finalisers can run at any moment, even inside the sandbox's own functions, and can inspect those on the stack.</summary>
    [Fact]
    public void What_a_finaliser_finds_on_the_stack_is_harmless()
    {
        var found = Run("""
            local found, stop = {}, false
            local function arm()
                setmetatable({}, { __gc = function()
                    if stop then return end
                    for i = 2, 30 do
                        local info = debug.getinfo(i, "fS")
                        if not info then break end
                        if info.source ~= "@test.lua" then found[info.func] = true end
                    end
                    arm()
                end })
            end
            for i = 1, 50 do arm() end
            for i = 1, 1000 do
                load("return { 'a" .. i .. "' }")()
                load(function() return nil end)
                pcall(require, "nothing" .. i)
                Probe.Text(("x"):rep(i))
                local v, d = Vector3(1, 2, 3) + Vector3(1, 2, 3), Dog("a" .. i)
                pcall(Probe.Throw, "x")
                pcall(Probe.Array, { 1, 2, 3 })
            end
            stop = true
            local count, code = 0, string.dump(function() return "escaped" end)
            for f in pairs(found) do
                count = count + 1
                for _, junk in ipairs { 1, "x", {}, print, Dog("x"), Vector3(), Probe, true } do pcall(f, junk, junk, junk) end
                for _, mode in ipairs { "b", "bt", {}, 1 } do
                    local ok, loaded = pcall(f, code, "x", mode)
                    if ok and type(loaded) == "function" and loaded() == "escaped" then return "escaped" end
                end
            end
            return count
            """)[0];
        Assert.True(found is > 0, $"{found}");
    }

    /// <summary>A finaliser may resurrect an object that has already been finalised, or change a table that C# is reading.</summary>
    [Fact]
    public void Finalisers_get_nothing_that_others_use()
    {
        Assert.Equal([0, true], Run("""
            local back, alive = {}, 0
            for i = 1, 100 do setmetatable({ dog = Dog("rex") }, { __gc = function(t) back[#back + 1] = t.dog end }) end
            collectgarbage()
            collectgarbage()
            for i = 1, 200 do Animal() end
            for _, dog in ipairs(back) do alive = alive + (pcall(function() return dog.name end) and 1 or 0) end
            return alive, IsNull(back[1])
            """));
        Run("""
            local t, stop = {}, false
            local function arm()
                setmetatable({}, { __gc = function()
                    for i = 1, 50 do t["k" .. math.random(1000)], t[math.random(4000)] = 1, nil end
                    for i = 1, 2000 do t[i] = i end
                    if not stop then arm() end
                end })
            end
            for i = 1, 20 do arm() end
            for i = 1, 50 do pcall(Probe.Array, t); pcall(Probe.Map, t); pcall(Probe.List, t) end
            stop = true
            """);
    }

    [Fact]
    public void Scripts_for_Lua_5_1_find_their_functions() =>
        Assert.Equal([3, 2, 8, 5, 2],
            Run(
                "return select('#', unpack({ 1, 2, 3 })), table.getn({ 1, 2 }), "
                    + "math.pow(2, 3), loadstring('return 5')(), math.log10(100)"));

    [Fact]
    public void Modules_come_from_finders_and_from_C_sharp()
    {
        Env.AddFinder((ref string name) =>
        {
            name = name.Replace('.', '/');
            return name switch
            {
                "ui/main" => "return { name = ..., fail = function() error('here') end }"u8.ToArray(),
                "bad" => "if if"u8.ToArray(),
                _ => null,
            };
        });
        Env.AddModule("probe", typeof(Probe));
        Assert.Equal(["ui.main", true, true],
            Run("local m = require 'ui.main'; return m.name, require 'ui.main' == m, require 'probe' == Probe"));
        Assert.Contains("ui/main:1: here", Assert.Throws<LuaException>(() => Run("require('ui.main').fail()")).Message);
        Assert.Contains("bad:1: unexpected symbol", Assert.Throws<LuaException>(() => Run("require 'bad'")).Message);
        Assert.Contains("module 'none' not found", Assert.Throws<LuaException>(() => Run("require 'none'")).Message);
    }
}
