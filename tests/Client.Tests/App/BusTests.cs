using System.Collections;
using Client.App;
using Client.Common;
using Engine.Lua;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class BusTests : Headless
{
    readonly LuaEnv _lua = new();
    readonly List<string> _heard = [];

    public BusTests()
    {
        AppClasses.AddTo(_lua);
        _lua.Globals.Set<object>("heard", _heard);
    }

    public override void Dispose()
    {
        _lua.Dispose();
        base.Dispose();
    }

    string Heard()
    {
        var heard = string.Join(' ', _heard);
        _heard.Clear();
        return heard;
    }

    /// <summary>Registers a Lua handler that records its name and returns these values.</summary>
    void Handle(string key, string name, string returns) =>
        _lua.Run($"MsgManager.AddListener('{key}', function(p) heard:Add('{name}' .. (p and p.id or '')) return {returns} end)", name);

    /// <summary>H1 and H2 are the key's own handlers, D its default handler, F a forward, T a compiled listener and R the plugin.</summary>
    [Theory]
    [InlineData("", "", "", "F T R", false)]
    [InlineData("", "", "nil", "D F T R", false)]
    [InlineData("true, false", "", "", "H1 F T R", false)]
    [InlineData("true, true", "nil", "true, true", "H1 F", true)]
    [InlineData("false, true", "nil", "", "H1 H2 F T R", false)]
    [InlineData("nil", "", "false, true", "H1 D F", true)]
    [InlineData("1, 1", "'true'", "", "H1 H2 F T R", false)]
    public void Handlers_decide_who_else_hears(string first, string second, string byDefault, string heard, bool cut)
    {
        GamePlugin.Plugins.Add(("Ear", EnumPluginType.SYSTEM, typeof(EarCtl)));
        PluginManager.RegistPlugin("Ear", (int)EnumPluginType.SYSTEM);
        EarCtl.Heard = _heard;
        MsgManager.AddListener("Ear:listen", "other:key", true);
        MsgManager.AddListener("Ear:listen", () => _heard.Add("T"));
        Handle("other:key", "F", "true, true");
        if (first != "") Handle("Ear:listen", "H1", first);
        if (second != "") Handle("Ear:listen", "H2", second);
        if (byDefault != "") Handle("Ear:listen:DEFAULT", "D", byDefault);
        Assert.Equal(cut, MsgManager.Broadcast("Ear:listen"));
        Assert.Equal(heard, Heard());
        GamePlugin.Plugins.RemoveAll(p => p.Name == "Ear");
    }

    [Fact]
    public void Tables_reach_only_who_takes_them()
    {
        MsgManager.AddListener("a:b", table => _heard.Add("T" + table["id"]));
        Handle("a:b", "H", "nil");
        MsgManager.Broadcast("a:b", new Hashtable { ["id"] = 5 });
        MsgManager.Broadcast("a:b");
        Assert.Equal("H5 T5 H", Heard());
        Assert.Throws<ArgumentException>(() => MsgManager.AddListener("a:b", () => { }));

        // Sent from a script: "#null#" becomes null, and the last handler's result is returned.
        using var log = new LogLines();
        _lua.Run("MsgManager.AddListener('a:b', function(p) return true, true, p.id == nil and p:ContainsKey('id') and p.n * 2 end)",
            "answer");
        Assert.Equal([14], _lua.Run("return MsgManager.LuaBroadcast('a:b', {id = '#null#', n = 7, Password = 'x'}).m_ret", "ask"));
        Assert.Equal(["id: null", "n: 7", "Password: ***"], log.Texts.Order(StringComparer.OrdinalIgnoreCase));
    }

    [Fact]
    public void Forwards_that_lead_back_to_themselves_end()
    {
        Expect("a:a was forwarded 100 times");
        MsgManager.AddListener("a:a", "a:a", false);
        MsgManager.AddListener("a:a", "a:a", false);
        MsgManager.AddListener("a:a", () => _heard.Add("T"));
        MsgManager.Broadcast("a:a");
        Assert.Equal(101, _heard.Count);

        // The next message is delivered normally again, and a handler's error reaches the sender.
        MsgManager.RemoveListener("a:a", "a:a");
        MsgManager.RemoveListener("a:a", "a:a");
        MsgManager.AddListener("a:a", "b:b", false);
        _lua.Run("MsgManager.AddListener('b:b', function() error('broken') end)", "broken");
        for (var i = 0; i < 200; i++) Assert.Throws<LuaException>(() => MsgManager.Broadcast("a:a"));
    }

    [Fact]
    public void Handlers_come_and_go_during_a_message()
    {
        _lua.Run("""
            local function once() heard:Add('once') MsgManager.LuaRemoveListener('a:b', once) end
            local function late() heard:Add('late') end
            MsgManager.AddListener('a:b', once)
            MsgManager.AddListener('a:b', function() heard:Add('skipped') end)
            MsgManager.AddListener('a:b', function() heard:Add('adds') MsgManager.AddListener('a:b', late) end)
            """, "handlers");
        MsgManager.Broadcast("a:b");
        Assert.Equal("once adds late", Heard());
        Expect("type = LuaTable");
        Expect("Register LuaFunction null");
        _lua.Run("MsgManager.AddListener('a:b', {}) MsgManager.AddListener('a:b', nil)", "wrong");
        MsgManager.UnInit();
        MsgManager.Broadcast("a:b");
        Assert.Empty(_heard);
    }

    [Fact]
    public void Permanent_listeners_outlive_a_reload_and_listeners_with_a_result_are_only_kept()
    {
        Callback2<object?, Hashtable> answerToTable = _ => throw new InvalidOperationException();
        MsgManager.AddListener("a:kept", () => _heard.Add("kept"));
        MsgManager.AddListener("a:gone", () => _heard.Add("gone"));
        Messenger.MarkAsPermanent("a:kept");
        MsgManager.UnInit();
        _lua.Run("function answer() error('called') end MsgManager.AddListenerWithReturn('b:plain', answer)", "add");
        MsgManager.AddListenerWithReturn("b:table", answerToTable);
        foreach (var key in (string[])["a:kept", "a:gone", "b:plain"]) MsgManager.Broadcast(key);
        MsgManager.BroadcastWithReturn("b:table", []);
        Assert.Equal("kept", Heard());

        _lua.Run("MsgManager.RemoveListener2('b:plain', answer)", "remove");
        MsgManager.RemoveListener2("b:table", answerToTable);
        using var log = new LogLines();
        Messenger.PrintEventTable();
        Assert.Contains("a:kept", Assert.Single(log.Texts.Skip(1)));
    }

    [Fact]
    public void A_message_that_nobody_hears_costs_nothing()
    {
        var table = new Hashtable();
        MsgManager.Broadcast("city:action_step", table);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) MsgManager.Broadcast("city:action_step", table);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void A_plugins_highest_type_answers()
    {
        Expect("[Plugin System not exist.]: Nobody");
        Expect("[RegistPlugin]: plugin of this type has exist. Nobody , UI");
        PluginManager.RegistPlugin("Nobody", (int)EnumPluginType.UI);
        PluginManager.RegistPlugin("Nobody", (int)EnumPluginType.UI);
        PluginManager.RegistPlugin("Nobody", (int)EnumPluginType.LUA);
        Assert.Equal((int)EnumPluginType.LUA, PluginManager.GetPlugin("Nobody")!.GetPluginType());
        PluginManager.UnregisterPlugin("Nobody", -1);
        Assert.Null(PluginManager.GetPlugin("Nobody"));
    }

    class EarBase
    {
        public void inherited(Hashtable? table) => throw new InvalidOperationException();
    }

    sealed class EarCtl : EarBase
    {
        public static List<string> Heard { get; set; } = [];

        public void listen(Hashtable? table) => Heard.Add("R");
    }
}
