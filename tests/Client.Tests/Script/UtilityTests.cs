using System.Text;
using Client.Script;
using Engine.Objects;
using Protocol.Ciphers;
using Xunit;

namespace Client.Tests.Script;

/// <summary>Tests ZVUtil's functions by calling them from a script.</summary>
public sealed class UtilityTests : Scripted
{
    [Theory]
    [InlineData("GetClientActionId(1, 0, 0)", "8294967296")]
    [InlineData("GetMd5('')", "d41d8cd98f00b204e9800998ecf8427e")]
    [InlineData("GetMd5BytesAsLong(ZVUtil.GetMd5Bytes(''), true)", "-3162216497309240828")]
    [InlineData("GetMd5BytesAsLong(ZVUtil.GetMd5Bytes(''), false)", "-1621285313438006658")]
    [InlineData("DecryptString(ZVUtil.EncryptString('城堡 \\0 gold'))", "城堡 \0 gold")]
    [InlineData("FilterEmoji('é城😀.')", "é城.")]
    [InlineData("StringToUri('https://x.example/a b?q=é&r=1')", "https://x.example/a%20b?q=%C3%A9&r=1")]
    [InlineData("RegexIsMatch('abc', '^b')", "false")]
    [InlineData("GetDragonModelName(3, 2)", "dragon_3_2")]
    [InlineData("AddParam(nil)", "")]
    [InlineData("AddParamList({ 3, 'gold', true })", "[3][gold][True]")]
    [InlineData("GetVersion()", "1.0")]
    [InlineData("GetClientBattleVersionCode()", "0-0")] // The tables, which hold the version, are not loaded.
    [InlineData("IsAndroid() and not ZVUtil.IsIOS() and ZVUtil.IsDevEnv()", "true")]
    [InlineData("GetEnvName()", "dev")]
    [InlineData("IsHighScreen()", "false")]
    [InlineData("GetAdaptHeight(750)", "0")]
    [InlineData("GetScreenSafeArea().Width", "1334.0")]
    public void Answers(string call, string expected)
    {
        Start();
        Assert.Equal(expected, Eval("ZVUtil." + call));
    }

    /// <summary>Calls one class from each folder that exposes classes to scripts.</summary>
    [Theory]
    [InlineData("JSONObject('{\"a\":[1,2]}').a[1].n1", "2")]
    [InlineData("JSONObject({ a = 'b' }):print()", "{\"a\":\"b\"}")]
    [InlineData("JSONObject(5).n1 .. select(2, Coder.GzipRead(Coder.Compress('x'), nil))", "5x")]
    [InlineData("type(TimerManager.GameTime)", "number")]
    [InlineData("Const.IS_RELEASE ~= nil and ConfigType.AccUid ~= nil", "true")]
    [InlineData("Util.SecToHMS(90061)", "25:01:01")]
    [InlineData("CFileUtil.SkipLastSymble('ab12')", "ab")]
    [InlineData("CB_LOG_TYPE.ERROR", "4")]
    [InlineData("AssetUpdateManager.GetAssetType('lua', 'MAIN.lua')", "4")]
    [InlineData("require 'rapidjson'.encode(1) .. require 'lpeg'.match(1, 'a') .. type(require 'pb'.encode) .. require 'ffi'.sizeof 'int'", "12function4")]
    [InlineData("SceneObject('x').Transform.SceneObject:Add(Follow).Name", "x")]
    [InlineData("SceneObject('x').Send or SceneObject('x'):Add(Follow).StartRoutine", "nil")]
    public void Classes(string expression, string expected)
    {
        Start();
        Assert.Contains(expected, Eval(expression));
    }

    [Theory]
    [InlineData("[3][gold]icon_item", "3,gold", "icon_item")]
    [InlineData("[a]]", "a,a]", "")]
    [InlineData("x]y[", "x", "x]y[")]
    [InlineData("icon[", "", "icon[")]
    [InlineData("", "", "")]
    public void Values_in_names(string name, string values, string rest)
    {
        Assert.Equal(values, string.Join(",", ZVUtil.GetParamList(name)));
        var item = new SceneObject(name);
        ZVUtil.RemoveParamList(item.Transform);
        Assert.Equal(rest, item.Name);
    }

    [Fact]
    public void Json_by_hand()
    {
        var text = new StringBuilder();
        ZVUtil.AddJsonString(text, "raw", "a\"b");
        ZVUtil.AddJsonStringBetter(text, "k\n", "a\"b\t\u0001\u001f/\\é");
        ZVUtil.AddJsonBool(text, "ok", true);
        ZVUtil.AddJsonInt(text, "i", -5);
        ZVUtil.AddJsonFloat(text, "f", 0.5f);
        Assert.Equal("""
            "raw":"a"b","k\n":"a\"b\t\u0001\u001F/\\é","ok":true,"i":-5,"f":0.5,
            """, text.ToString());
    }

    [Fact]
    public void Times_of_functions()
    {
        var info = new TimeInfo();
        foreach (var span in (long[])[5, 9, 7]) info.Add(span);
        Assert.Equal([9, 7, 5, 0, 0], info.topCostTimeList);
        Start();
        Expect("[StatisticFuncTime]统计错误");
        using var log = new LogLines();
        Run("ZVUtil.StatisticFuncTime('f', false); ZVUtil.StatisticFuncTime('f', true); ZVUtil.StatisticFuncTime('f', false); ZVUtil.PrintStatisticFuncTime()");
        Assert.Equal("2", Eval("ZVUtil.GetFunc2TimeDic()['f'].calls"));
        Assert.Contains(log.Texts, text => text.Contains("[函数] f 总耗时:"));
    }

    [Theory]
    [InlineData(1024, 1501, 2001, "Medium")]
    [InlineData(1024, 2201, 3001, "High")]
    [InlineData(2048, 1500, 4000, "Low")]
    [InlineData(1023, 3000, 4000, "Low")]
    [InlineData(1024, 3000, 3000, "Medium")]
    public void Device_profiles(int graphics, int frequency, int memory, string expected) =>
        Assert.Equal(expected, ZVUtil.GetProfile(graphics, frequency, memory).ToString());

    [Fact]
    public void Data_files()
    {
        var path = Device.Hold("static_files", "table.bytes");
        File.WriteAllBytes(path, Coder.SetBytes(Coder.Compress("1,2\0,3"u8.ToArray())));
        Start();
        Assert.Equal("1,2\0,3", Eval("ZVUtil.GetStaticFile('table.bytes')"));
        Assert.Equal("nil", Eval("ZVUtil.GetStaticFile('missing.bytes')"));
        File.SetAttributes(path, FileAttributes.ReadOnly);
        Assert.Equal(ZVUtil.GetMd5(File.ReadAllBytes(path)), ZVUtil.GetFileMd5(path));
        Assert.StartsWith("GetMD5HashFromFile() fail,error:", Assert.Throws<IOException>(() => ZVUtil.GetFileMd5(path + "x")).Message);
        File.SetAttributes(path, FileAttributes.Normal);
    }

    [Fact]
    public void Events_from_a_text()
    {
        Start(main: """
            function Main() end
            told = {}
            function read(text)
                ZVUtil.GetMsgParamsByString(text, function(event, params)
                    local all = {}
                    for k, v in pairs(params) do all[#all + 1] = k .. "=" .. math.type(v == true and 1 or tonumber(v) or 0) .. tostring(v) end
                    table.sort(all)
                    told[#told + 1] = event .. "(" .. table.concat(all, " ") .. ")"
                end)
            end
            """);
        Run("""
            read('[{"event":"shop:action_open","params":[["id","int","5"],["id","int","6"],["f","float","0.5"],["b","bool","TRUE"],["l","long","7"],["s","string","gem"]]},{"event":"e","params":[]}]')
            read('[]'); read('{}'); read('nothing')
            """);
        Assert.Equal("shop:action_open(b=integertrue f=float0.5 id=integer5 s=integergem) e()", Eval("table.concat(told, ' ')"));
        Assert.Equal("false 3", Eval("""tostring(pcall(read, '[{"event":"ok","params":[]},{"event":"bad","params":[["i","int","abc"]]},{"event":"never","params":[]}]')) .. ' ' .. #told"""));
    }

    /// <summary>A headless run opens nothing, and says so.</summary>
    [Theory]
    [InlineData("https://x.example/a?token=secret", "There is no program here that shows 'https://x.example/a'")]
    [InlineData("mailto:help@x.example", "There is no program here that shows 'mailto:help@x.example'")]
    [InlineData("file:///bin/sh", "'file:///bin/sh' isn't opened")]
    [InlineData("/bin/sh", "isn't opened")]
    [InlineData("game://run/1", "isn't opened")]
    [InlineData("x.example", "isn't opened")]
    public void Only_pages_are_opened(string address, string expected)
    {
        Start();
        using var log = new LogLines();
        Run($"ZVUtil.OpenURL('{address}')");
        Assert.Contains(expected, Assert.Single(log.Texts));
    }
}
