using System.Text;
using Client.Script;
using Engine;
using Engine.Lua;
using Protocol.Files;
using Xunit;

namespace Client.Tests.Script;

public sealed class ModuleTests : Scripted
{
    /// <summary>Uses a content folder that holds one shipped module.</summary>
    protected override HostOptions Options
    {
        get
        {
            var content = base.Options.DataFolder + "/content";
            Directory.CreateDirectory(content + "/resources/Lua/ui/main");
            File.WriteAllText(content + "/resources/Lua/ui/main/loginview.lua", "from, file = 'shipped', debug.getinfo(1).source");
            return base.Options with { ContentFolder = content };
        }
    }

    /// <summary>The test builds the stored file by hand, in the format that an asset server uses.</summary>
    [Fact]
    public void A_downloaded_module_goes_before_a_shipped_one()
    {
        Start();
        Run("require 'ui.main.loginview'");
        Assert.Equal("shipped @ui/main/loginview", Eval("from .. ' ' .. file"));

        var module = Encoding.UTF8.GetBytes("from, count = 'downloaded', (count or 0) + 1; error_line = function()\n error('x') end");
        for (var i = 0; i < module.Length; i++) module[i] ^= 0x15;
        File.WriteAllBytes(Device.Hold("lua", "ui%main%loginview.lua"), Archive.Pack([new("main.bytes", module)]));
        Run("package.loaded['ui.main.loginview'] = nil; require 'ui.main.loginview'; require 'ui.main.loginview'");
        Assert.Equal("downloaded 1", Eval("from .. ' ' .. count"));
        Run("ZVUtil.DoFile('ui.main.loginview'); ZVUtil.DoFile('ui.main.loginview')");
        Assert.Equal("3", Eval("count"));
        Assert.StartsWith("ui/main/loginview:2: x", Eval("select(2, pcall(error_line))"));
        var name = "ui.main.loginview";
        Assert.Contains("shipped", LuaResourceLoader.Instance.ReadFileStr(ref name));
    }

    /// <summary>Nested modules are read into the same buffer while the outer one is still running.</summary>
    [Fact]
    public void Modules_may_run_others()
    {
        Store("a", "told = 'a'; ZVUtil.DoFile('b'); told = told .. 'a'" + new string(' ', 5000) + "told = told .. '!'");
        Store("b", "told = told .. 'b'; require 'c'; told = told .. 'b'");
        Store("c", "told = told .. 'c'");
        Start(main: "ZVUtil.DoFile('a'); function Main() end");
        Assert.Equal("abcba!", Eval("told"));
    }

    [Theory]
    [InlineData("ZVUtil.DoFile('no.where')", "There is no script module 'no/where'")]
    [InlineData("require 'ui.main.loginview.lua'", "module 'ui.main.loginview.lua' not found")]
    [InlineData("require 'io'", "module 'io' not found")]
    [InlineData("require 'compiled'", "attempt to load a binary chunk")]
    [InlineData("ZVUtil.DoFile('compiled')", "attempt to load a binary chunk")]
    [InlineData("ZVUtil.DoFile('damaged')", "There is no script module 'damaged'")]
    public void What_is_no_module_is_an_error_of_the_script_that_asked(string script, string expected)
    {
        Store("compiled", "\eLua");
        Start();
        File.WriteAllText(Device.Hold("lua", "damaged.lua"), "no archive");
        Assert.Contains(expected, Assert.Throws<LuaException>(() => Run(script)).Message);
    }

    [Fact]
    public void Files_are_found_by_search_paths()
    {
        var loader = new LuaResourceLoader();
        var first = Folders.Data + "/first/?.lua";
        var second = Folders.Data + "/second/?.lua";
        Assert.True(loader.AddSearchPath(second, front: false) && loader.AddSearchPath(first, front: true));
        Assert.False(loader.AddSearchPath(second, front: true));
        Directory.CreateDirectory(Folders.Data + "/second");
        File.WriteAllText(Folders.Data + "/second/a.lua", "text");
        Assert.Equal(Folders.Data + "/second/a.lua", loader.FindFile("a.lua"));
        Assert.Equal("text", loader.ReadLocalFileStr("a"));
        Assert.Null(loader.FindFile("b"));
        Assert.Equal("", loader.FindFile(""));
        Assert.Equal("/x.lua", loader.FindFile("/x"));
        Assert.True(loader.RemoveSearchPath(second) && !loader.RemoveSearchPath(second));
        Assert.Null(loader.ReadLocalFile("a"));
    }
}
