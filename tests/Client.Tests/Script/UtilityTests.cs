/*
 * Tests the helpers that the client offers to scripts, chiefly ZVUtil, by running short Lua
 * snippets and comparing results as text. Start creates a fresh environment, Run changes something
 * in it, and Eval reads an expression back from the same environment, so snippets pass values on
 * through globals. Other tests watch the log through LogLines, or call the C# methods directly
 * where Lua would add nothing. Logged errors that a case provokes are announced with Expect before
 * the code that causes them.
 */
using System.Text;
using Client.App;
using Client.Data;
using Client.Net;
using Client.Script;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Protocol.Ciphers;
using Xunit;

namespace Client.Tests.Script;

/// <summary>Tests ZVUtil's functions by calling them from a script.</summary>
public sealed class UtilityTests : Scripted
{
    /// <summary>
    /// The test puts "ZVUtil." in front of the first call, so further calls in an expression must
    /// spell it out. With true, GetMd5BytesAsLong reads the first eight bytes of the hash, and with
    /// false the last eight, both with the highest byte first: d41d8cd98f00b204 becomes
    /// -3162216497309240828. AddParamList writes a boolean as C# does, "True". main.lua counts as
    /// downloaded because Start has stored the module "Main" under that name.
    /// </summary>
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
    [InlineData("GetiOSVersion() .. ' ' .. ZVUtil.IPhoneXAdaptHeight()", "0 88")]
    [InlineData("TextureSupportCompress() and ZVUtil.IsSupportUniweb() and not (ZVUtil.IsLuaInjectionEnable() or "
        + "ZVUtil.EnabledNotification())",
        "true")]
    [InlineData("GetOS():find('[ \\n]') or ZVUtil.GetDevice():find('[ ,]')", "nil")]
    [InlineData("GetCurLanguageString(ZVUtil.GetSystemLanguageId())", "english")]
    [InlineData("CheckAdCacheCount(1 << 30, 1) or not ZVUtil.CheckAdCacheCount(1, 1 << 30)", "false")]
    [InlineData("GetEditorDataTestPath():match('content/.*')", "content/ResourceDev/TestData/ByteData/")]
    [InlineData("GetStreamassetPath():match('content/.*')", "content/streaming")]
    [InlineData("IsAssetDownloaded('lua', 'main.lua', false, 0) and not ZVUtil.IsAssetDownloaded('lua', 'other.lua', false, 0)", "true")]
    [InlineData("GetDungeonPreDownloadProgress()", "1.0")]
    public void Answers(string call, string expected)
    {
        Start();
        // Eval applies Lua's tostring, so numbers, booleans and nil are all compared as text, and
        // a float keeps its ".0".
        Assert.Equal(expected, Eval("ZVUtil." + call));
    }

    /// <summary>A script changes something, and reads it back by another way.</summary>
    [Theory]
    [InlineData("b = StringBuilder() U.AddJsonInt(b, 'a', 5) U.AddJsonStringBetter(b, 'b', '\"') b.Length = b.Length - 1",
        "'{' .. tostring(b) .. '}'", "{\"a\":5,\"b\":\"\\\"\"}")]
    [InlineData("B = BinDatabase B.SetMd5FilterTableList({ 'a', 'b' }) B.m_use_md5_table_set:Remove('a')",
        "B.m_use_md5_table_set.Count .. tostring(B.m_use_md5_table_set:Contains('a'))", "1false")]
    [InlineData("wanted, found = { a = true, z = true }, {} Util.GetAllNeedTrans(SceneObject('a').Transform, wanted, found)",
        "found.a.Name .. tostring(wanted.a) .. tostring(wanted.z)", "aniltrue")]
    [InlineData("found = {} Util.GetAllTrans(SceneObject('a').Transform, { 'a', 'z' }, found)",
        "found.a.Name .. tostring(found.z)", "anil")]
    [InlineData("U.CopyStr('城')", "U.GetClipBoard()", "城")]
    [InlineData("UrlReplaceModel.BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.test", "U.IsTestEnv() and not U.IsOpEnv()", "true")]
    [InlineData("UrlReplaceModel.BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.num", "U.IsOpEnv() and not U.IsTestEnv()", "true")]
    [InlineData("id = U.GetAdvertiseId()", "#id .. tostring(id == U.GetDeviceId())", "36true")]
    [InlineData("U.SetCBLogSendImmediately(true)", "LogManager.ForceSendImmediately", "true")]
    [InlineData("U.SetLuaGCPause(150)", "collectgarbage('setpause', 200) // 4", "37")]           // Lua stores both in steps of 4
    [InlineData("U.SetLuaGCStepMul(400)", "collectgarbage('setstepmul', 100)", "400")]
    [InlineData("LuaManager.SetLuaNeedDispose(true)", "LuaManager.LuaNeedDispose", "true")]
    [InlineData("U.ModifyAccountField('a@x.example', 'secret')", "AccountUtil.AccountEmail .. #AccountUtil.AccountPassword",
        "a@x.example32")]
    [InlineData("U.ModifyField('Account', 5)", "AccountUtil.AccountEmail .. AccountUtil.AccointRegistTime", "0")]
    [InlineData("ConfigUtil.ModifyField(ConfigType.Account, JSONObject('{\"register_time\":17.0}'))",
        "AccountUtil.AccointRegistTime", "17")]
    [InlineData("U.ModifyField('MetaVersionDict', 'damaged') ConfigUtil.SetMetaVersion('7')", "ConfigUtil.GetMetaVersion()", "7")]
    [InlineData("U.ModifyNewAccountSystem(false)", "ConfigUtil.GetBoolField(ConfigType.NewAccountSysTem)", "false")]
    [InlineData("U.ModifyField('QUICK_LOGIN_KEY', 9) AccountUtil.ReplaceAccount() U.ClearUid()",
        "AccountUtil.IsAccountReplace or ConfigUtil.GetIntField(ConfigType.QUICK_LOGIN_KEY)", "0")]
    [InlineData("UtilUserData.SetUserId(9) ConfigUtil.ResetUserConfig()", "ConfigUtil.GetIntField(ConfigType.LastUid)", "9")]
    [InlineData("Const.IS_RELEASE = true", "Const.IsEnableABTest() and not Const.IsEditorOnline() and Const.BUGLY_APP_KEY", "")]
    [InlineData("Const.IS_RELEASE = false", "Const.IsEnableABTest() or #Const.BUGLY_APP_KEY", "36")]
    [InlineData("T = JSONObject.Type",
        "JSONObject(T.OBJECT):ToString() .. JSONObject(T.ARRAY):ToString() .. JSONObject(3):ToString()", "{}[]3")]
    [InlineData("list = JSONObject('[5]')", "list.type == JSONObject.Type.ARRAY and list.AsArray[0]:AsInt()", "5")]
    [InlineData("", "MsgManager.CheckParam({ ['count:Int32'] = 1, ['name:String'] = 'x' })", "true")]
    [InlineData("", "MsgManager.CheckParam({ ['count:Int32'] = 'x' })", "false", "[CheckParam]: param value err.")]
    [InlineData("", "MsgManager.CheckParam({ 'x' })", "false", "[CheckParam]: param name err.")]
    public void Changes(string script, string expression, string expected, string? error = null)
    {
        // The configuration is set up before the environment starts, since many cases change or
        // read its fields.
        ConfigUtil.Init();
        Start("U = ZVUtil");
        // The cases with an error have an empty script. Their message comes from the expression in
        // the last line, so it must be announced before that.
        if (error != null) Expect(error);
        Run(script);
        Assert.Equal(expected, Eval(expression));
    }

    [Fact]
    public void A_script_sends_a_web_request()
    {
        Start();
        // Nothing is expected to listen on port 1 of this machine, so the request fails and the
        // callback gets false.
        Run("ZVLoginService.LoginUtils.HttpGet('http://127.0.0.1:1/', { name = 7 }, 5, function(isGood) answer = isGood end)");
        // Until the callback has run, the global is nil and Eval gives "nil", so "false" also
        // proves that the callback was called.
        PlayUntil(() => Eval("answer") == "false");
    }

    [Fact]
    public void Switches_and_facts_reach_the_client_and_the_engine()
    {
        Start("U = ZVUtil");
        Clock.Scale = 0.5;
        Frames(8, 0.25);
        Run("U.SetAccountPasswordLogin(true) U.SetNetReqQueueNeedLock(true) U.SetQualitySettingAnisotropicFiltering(2)");
        Assert.Equal((true, true, 2), (AccountLoginModel.IsPasswordLogin, NetReqQueue.needNetReqQueueLock, Graphics.AnisotropicFiltering));
        // Eight frames of 0.25 seconds make 2.0, which the clock's scale leaves alone.
        // GetRealDeltaTime does follow the scale, whatever its name says: 0.25 * 0.5 = 0.125.
        Assert.Equal("2.0 0.125", Eval("U.GetRealtimeSinceStartup() .. ' ' .. U.GetRealDeltaTime()"));
        Assert.True(Directory.Exists(Eval("U.GetProtocolPath()")));
        // The expected value is the MD5 of "abc". The stream starts at position 1, so the hash
        // must cover the rest from there and not rewind to the "x".
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", ZVUtil.GetStreamMd5(new MemoryStream("xabc"u8.ToArray()) { Position = 1 }));

        // Whatever the machine, it is in exactly one tier of each kind, and the smallest memory is a case of the low tier.
        Run("function one(...) local n = 0 for _, is in ipairs { ... } do n = n + (is and 1 or 0) end return n == 1 end");
        Assert.Equal("true", Eval("one(U.IsLowProfileDevice(), U.IsMediumProfileDevice(), U.IsHighProfileDevice())"));
        // DeviceLowMemSize can be true together with IsLowMemSizeDevice, so the two are joined and
        // count as one.
        Assert.Equal("true", Eval("one(U.IsLowMemSizeDevice() or U.DeviceLowMemSize(), U.IsMidMemSizeDevice(), U.IsHighMemSizeDevice())"));
    }

    [Theory]
    [InlineData("U.LogWarning(nil)", "0>")]
    [InlineData("U.Assert(false, 'never') U.DumpFontTexture() U.OpenIosRating() U.ResetNotification() "
        + "U.SkAdUpdateConversionValue(1) MsgManager.Init() print('no more')",
        "no more")]
    [InlineData("U.LogError(2.5)", "0>2.5", true)]
    [InlineData("U.OperateLog('step')", "step")]
    [InlineData("U.CBLog('other', 'tap', '{}', true, false)", "other: tap {}")]
    [InlineData("U.CBLogProcess(7, 1, 300)", "process 7, success 1, step 300")]
    [InlineData("""U.OpenUrlByString('[{"event":"https://x.example/a b"}]') U.OpenUrlByString('{}')""", "There is no program here that shows 'https://x.example/a%20b'")]
    [InlineData("LuaManager.SetDebugBridgeRelease(true) LuaManager.Instance:UnInit()", "C# let go of MockLua:1")]
    public void Lines_in_the_log(string script, string expected, bool isError = false)
    {
        // UnInitGame is the one function in MockLua and stands on its first line, so the case that
        // shuts the manager down names it as "MockLua:1".
        Start("U = ZVUtil function UnInitGame() end");
        if (isError) Expect(expected);
        // Listening begins after Start, so that lines from starting up can't take the first place.
        using var log = new LogLines();
        Run(script);
        // Just the first line is compared. In the case with a row of calls, "no more" comes first
        // only if none of the calls before it logged anything, not even the failed Assert.
        Assert.Equal(expected, log.Texts[0]);
    }

    [Theory]
    [InlineData("StartSLGBattle('in')", "SLGBattle:action_start_battle", "battle_input=in")]
    [InlineData("PauseSLGBattle()", "SLGBattle:action_pause_battle", "")]
    [InlineData("ResumeSLGBattle()", "SLGBattle:action_resume_battle", "")]
    [InlineData("ReplaySLGBattle()", "SLGBattle:action_replay_battle", "")]
    [InlineData("EndSLGBattle('in')", "SLGBattle:action_quit_battle", "")]
    [InlineData("StartDragonFeed('a', 'b')", "DragonFeed:action_start_feed", "config=b input=a")]
    [InlineData("ChangeFeedDragon('a', 'b')", "DragonFeed:action_change_feed_dragon", "config=b input=a")]
    [InlineData("NotifyCardBattleModelClicked(SceneObject('hero').Transform)", "CardBattle:action_guide_model_clicked", "trans=hero")]
    public void Messages_of_single_features_reach_script_handlers(string call, string key, string expected)
    {
        // With two dollar signs, only double braces are filled in, and Lua's single braces remain
        // text. The handler sorts its entries because pairs has no fixed order. It shows an object
        // by its Name, while a string has no such field and is shown as it is.
        Start($$"""
            MsgManager.AddListener('{{key}}', function(params)
                heard = {}
                for name, value in pairs(params) do heard[#heard + 1] = name .. '=' .. (value.Name or value) end
                table.sort(heard)
            end)
            """);
        Run("ZVUtil." + call);
        // An empty text means that the handler ran and got no parameters. Had it not run, heard
        // would be nil and table.concat would raise an error.
        Assert.Equal(expected, Eval("table.concat(heard, ' ')"));
    }

    /// <summary>Calls one class from each folder that exposes classes to scripts.</summary>
    [Theory]
    [InlineData("JSONObject('{\"a\":[1,2]}').a[1].n1", "2")]
    [InlineData("JSONObject({ a = 'b' }):print()", "{\"a\":\"b\"}")]
    [InlineData("JSONObject(5).n1 .. select(2, Coder.GzipRead(Coder.Compress('x'), nil))", "5x")]
    [InlineData("type(TimerManager.GameTime)", "number")]
    [InlineData("Const.IS_RELEASE ~= nil and ConfigType.AccUid ~= nil", "true")]
    [InlineData("Util.SecToHMS(90061)", "25:01:01")]
    [InlineData("Util.SecToHMS(100 / 3)", "00:00:33")]
    [InlineData("CFileUtil.SkipLastSymble('ab12')", "ab")]
    [InlineData("CB_LOG_TYPE.ERROR", "4")]
    [InlineData("AssetUpdateManager.GetAssetType('lua', 'MAIN.lua')", "4")]
    [InlineData("require 'rapidjson'.encode(1) .. require 'lpeg'.match(1, 'a') .. type(require 'pb'.encode) .. require 'ffi'.sizeof 'int'",
        "12function4")]
    [InlineData("SceneObject('x').Transform.SceneObject:Add(Follow).Name", "x")]
    [InlineData("SceneObject('x').Send or SceneObject('x'):Add(Follow).StartRoutine", "nil")]
    public void Classes(string expression, string expected)
    {
        Start();
        // SecToHMS doesn't wrap hours into days: 90061 seconds are 25 hours, 1 minute and 1
        // second. It drops fractions, so 100 / 3 gives 33 seconds. In the last case both members
        // read as nil, which shows that scripts don't get them.
        Assert.Contains(expected, Eval(expression));
    }

    /// <summary>
    /// Values stand in brackets in front of an object's name. The later cases pin down how
    /// unbalanced brackets behave: "[a]]" gives the two values "a" and "a]" and leaves no name,
    /// while "x]y[" gives "x" but keeps its name whole.
    /// </summary>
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
        // The values are removed by renaming the object in place, so the result is read from its
        // Name.
        ZVUtil.RemoveParamList(item.Transform);
        Assert.Equal(rest, item.Name);
    }

    [Fact]
    public void Json_by_hand()
    {
        var text = new StringBuilder();
        // AddJsonString copies the value as it is, so the quote inside it stays bare in the
        // expected text.
        ZVUtil.AddJsonString(text, "raw", "a\"b");
        // The other method escapes keys as well as values: quotes, backslashes and control
        // characters, with a short form such as \t where there is one. The slash and the é pass
        // unchanged.
        ZVUtil.AddJsonStringBetter(text, "k\n", "a\"b\t\u0001\u001f/\\é");
        ZVUtil.AddJsonBool(text, "ok", true);
        ZVUtil.AddJsonInt(text, "i", -5);
        ZVUtil.AddJsonFloat(text, "f", 0.5f);
        // Each method ends its pair with a comma. Whoever closes the object has to take the last
        // one off, as the StringBuilder case of Changes does by shortening the text.
        Assert.Equal("""
            "raw":"a"b","k\n":"a\"b\t\u0001\u001F/\\é","ok":true,"i":-5,"f":0.5,
            """, text.ToString());
    }

    [Fact]
    public void Times_of_functions()
    {
        var info = new TimeInfo();
        foreach (var span in (long[])[5, 9, 7]) info.Add(span);
        // The list holds five places in descending order, whatever the order of adding, and unused
        // places stay 0.
        Assert.Equal([9, 7, 5, 0, 0], info.topCostTimeList);
        Start();
        Expect("[StatisticFuncTime]统计错误");
        using var log = new LogLines();
        // Two calls with false and one with true don't pair up, and the error announced above
        // belongs to this script. The count below still comes to 2.
        Run(
            "ZVUtil.StatisticFuncTime('f', false); ZVUtil.StatisticFuncTime('f', true); "
                + "ZVUtil.StatisticFuncTime('f', false); ZVUtil.PrintStatisticFuncTime()");
        Assert.Equal("2", Eval("ZVUtil.GetFunc2TimeDic()['f'].calls"));
        // The measured time varies, so only the text in front of it is compared.
        Assert.Contains(log.Texts, text => text.Contains("[函数] f 总耗时:"));
    }

    /// <summary>
    /// The weakest figure decides. A frequency of 1500 is low even with plenty of memory, and 1501
    /// is enough for medium. Graphics memory of 1023 is low whatever the rest. Memory of exactly
    /// 3000 keeps a fast device at medium, while 3001 allows high.
    /// </summary>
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
        // The file is compressed and then passed through SetBytes, the form that GetStaticFile
        // undoes. The zero byte in the middle shows that the text isn't cut off there on its way
        // to Lua.
        File.WriteAllBytes(path, Coder.SetBytes(Coder.Compress("1,2\0,3"u8.ToArray())));
        Start();
        Assert.Equal("1,2\0,3", Eval("ZVUtil.GetStaticFile('table.bytes')"));
        Assert.Equal("nil", Eval("ZVUtil.GetStaticFile('missing.bytes')"));
        // On a read-only file, GetFileMd5 works only if it opens the file without asking for write
        // access.
        File.SetAttributes(path, FileAttributes.ReadOnly);
        Assert.Equal(ZVUtil.GetMd5(File.ReadAllBytes(path)), ZVUtil.GetFileMd5(path));
        // Assert.Throws wants exactly an IOException, so the FileNotFoundException derived from
        // it, which .NET throws for a missing file, wouldn't pass.
        Assert.StartsWith("GetMD5HashFromFile() fail,error:", Assert.Throws<IOException>(() => ZVUtil.GetFileMd5(path + "x")).Message);
        // A read-only file can't be deleted on some systems, so the attribute is taken off again.
        File.SetAttributes(path, FileAttributes.Normal);
    }

    [Fact]
    public void Events_from_a_text()
    {
        // read writes each event down as its name and its sorted parameters. math.type tells
        // integers from floats. For true and for text that isn't a number, an integer is put in
        // its place, so "integer" in front of "true" or "gem" says nothing about the value.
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
        // Of two parameters with the same name the first one counts, so id is 5. "TRUE" becomes a
        // real boolean, and the parameter of type long doesn't arrive at all. The three texts
        // without events add nothing and raise no error.
        Assert.Equal("shop:action_open(b=integertrue f=float0.5 id=integer5 s=integergem) e()", Eval("table.concat(told, ' ')"));
        // Events are handed over as they are read. "ok" arrives and raises the count from 2 to 3,
        // then the bad number in the second event raises an error, and the third event isn't
        // reached.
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
        // Exactly one line may appear. For a web page it names the address without its query, so
        // the token stays out of the log.
        Assert.Contains(expected, Assert.Single(log.Texts));
    }
}
