/*
 * Compares a list of promised classes and members, surface.txt, with what Lua can really reach in
 * the client. A line names a class, or with "()" its objects, then a colon and the entries to look
 * for. Missing parses such a line and calls the Lua functions find and reaches, which Probe
 * defines, so Start(Probe) must come first. One test runs the whole list, another feeds the probe
 * lines with known gaps, and the last checks that events take several script listeners.
 */
using System.Runtime.CompilerServices;
using Client.Data;
using Client.Net;
using Client.Script;
using Xunit;

namespace Client.Tests.Script;

/// <summary>Downloaded scripts are not compiled with the client, so only this test notices when a name that they use goes away.</summary>
public sealed class SurfaceTests : Scripted
{
    /// <summary>Marks a line about a class's objects, as opposed to the class itself.</summary>
    const string Object = "()";

    /// <summary>
    /// A member that holds nil reads like a missing one. So the probe also assigns a coroutine, which fits no typed member, and tells from
    /// the error whether the member is missing, is read-only, or has a setter.
    /// </summary>
    const string Probe = """
        local misfit = coroutine.create(print)

        local function access(owner, name)
            local _, value = pcall(function() return owner[name] end)
            if type(value) == "function" or type(owner) == "table" and rawget(owner, name) then return "read" end
            local isAccepted, problem = pcall(function() owner[name] = misfit end)
            if isAccepted then return "write" end
            -- An error that doesn't name the member comes from the class's indexer.
            if problem:find("no such member", 1, true) or not problem:lower():find("." .. name:lower(), 1, true) then return end
            return problem:find("can't be set", 1, true) and "read" or "write"
        end

        function find(path)
            local found = _G
            for name in path:gmatch("[^.]+") do found = found and found[name] end
            return found
        end

        function reaches(path, instance, entry)
            local class = find(path)
            if entry == "()" then return not tostring(select(2, pcall(class, misfit))):find("can't make one", 1, true) end
            local name, isAssigned = entry:match("^([%w_]+)(=?)$")
            local found = access(instance or class, name)
            return found == "write" or found == "read" and isAssigned == ""
        end
        """;

    [Fact]
    public void Scripts_reach_every_class_and_member_that_is_promised_to_them()
    {
        var lines = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Script/surface.txt"))
            .Where(line => line != "" && line[0] != '#');
        // An empty list would have nothing missing, and the test would pass without checking
        // anything.
        Assert.NotEmpty(lines);
        Start(Probe);

        // Missing is lazy and calls into Lua as it is enumerated. ToList does that once, and both
        // the count and the message use the result.
        var missing = lines.SelectMany(Missing).ToList();

        Assert.True(missing.Count == 0, "Scripts don't reach " + string.Join(", ", missing));
    }

    /// <summary>
    /// A trailing "=" asks for a setter: APP_NAME can be read, so the plain entry passes, while
    /// "APP_NAME=" is reported. The two NetReq lines with AddOnFinished and Finish show that class
    /// members and object members are kept apart in both directions. The entry "()" asks whether a
    /// script can construct the class, which fails for ZVUIEvent.
    /// </summary>
    [Theory]
    [InlineData("Nowhere: Init", "Nowhere")]
    [InlineData("NetReq(): m_seq_num= Finish Unknown json_param", "NetReq().Unknown NetReq().json_param")]
    [InlineData("NetReq: AddOnFinished Finish", "NetReq.Finish")]
    [InlineData("NetReq(): AddOnFinished Finish", "NetReq().AddOnFinished")]
    [InlineData("Const: APP_NAME APP_NAME= TagToDestroyed", "Const.APP_NAME= Const.TagToDestroyed")]
    [InlineData("JSONObject(): keys Unknown", "JSONObject().Unknown")]
    [InlineData("ZVUIEvent(): onClick= Unknown ()", "ZVUIEvent().Unknown ZVUIEvent().()")]
    [InlineData("AssetType: LUA Unknown", "AssetType.Unknown")]
    public void The_probe_notices_what_is_missing(string line, string expected)
    {
        Start(Probe);
        Assert.Equal(expected, string.Join(' ', Missing(line)));
    }

    static IEnumerable<string> Missing(string line)
    {
        // For "NetReq(): Finish" the owner is "NetReq()" and the path "NetReq". The owner keeps
        // its parentheses because the reported names repeat them.
        var owner = line[..line.IndexOf(':')];
        var entries = line[(line.IndexOf(':') + 1)..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var path = owner.Replace(Object, "");
        // find gives nil as soon as one part of the path is missing. The class is then reported
        // once, without its entries.
        if (LuaManager.GetLuaFunction("find")!.Call(path)[0] is not Type type) return [path];
        // Without "()" there is no instance, and reaches falls back to the class itself.
        var instance = owner == path ? null : BlankInstance(type);
        var reaches = LuaManager.GetLuaFunction("reaches")!;
        return entries.Where(entry => reaches.Call(path, instance, entry)[0] is not true).Select(entry => $"{owner}.{entry}");
    }

    /// <summary>An object on which Lua can look members up. No constructor has run, so its methods must not be called.</summary>
    static object? BlankInstance(Type type)
    {
        // An abstract class can't be instantiated even without a constructor, so a concrete
        // subclass from the same assembly stands in for it. If there is none, or the type is an
        // enum, the result is null and the members are looked up on the class.
        var concrete = type.IsAbstract
            ? Array.Find(type.Assembly.GetTypes(), other => !other.IsAbstract && other.IsSubclassOf(type))
            : type;
        return concrete is { IsEnum: false } ? RuntimeHelpers.GetUninitializedObject(concrete) : null;
    }

    [Fact]
    public void Several_scripts_listen_to_one_event_and_leave_it_one_by_one()
    {
        Start();
        // The table maps each function that adds a listener to the one that removes it. pairs
        // visits them in no fixed order, which doesn't matter because each event should add the
        // same word.
        Run("""
            heard = ""
            local function first() heard = heard .. "first " end
            local function second() heard = heard .. "second " end
            for add, remove in pairs({
                [NetReq.AddOnFinished] = NetReq.RemoveOnFinished,
                [NetSocketProtocol.AddOnReceivePushData] = NetSocketProtocol.RemoveOnReceivePushData,
                [NetSocketProtocol.AddOnDataTableUpdates] = NetSocketProtocol.RemoveOnDataTableUpdates,
                [NetSocketProtocol.AddOnServerRestart] = NetSocketProtocol.RemoveOnServerRestart,
                [BinDatabase.AddDataTableUpdate] = BinDatabase.DelDataTableUpdate,
            }) do
                add(second)
                add(first)
                remove(first)
            end
            """);

        // Each of the five events is raised once from C#. "second" must be heard five times, and
        // "first" not at all, since it was removed again.
        new NetReq().Finish();
        NetSocketProtocol.onReceivePushData!("town;");
        NetSocketProtocol.onDataTableUpdates!([]);
        NetSocketProtocol.onServerRestart!(1, "game", 4, 5);
        BinDatabase.FinishOneNetProtocol();

        Assert.Equal("second second second second second ", Eval("heard"));
    }
}
