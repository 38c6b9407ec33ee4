using System.Security.Cryptography;
using System.Text;
using Client.App;
using Client.Common.Json;
using Client.Data;
using Client.Script;
using Engine;
using Engine.Lua;
using Protocol;
using Protocol.Ciphers;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class SettingsTests : Headless
{
    const string Nasty = "\"a\"\n{\"b\":[1,2]}\\";

    static string FilePath => Path.Combine(Folders.Data, "config.json");

    [Fact]
    public void A_first_start_writes_all_defaults_in_their_order()
    {
        ConfigUtil.Init();
        var file = new JSONObject(File.ReadAllText(FilePath));
        Assert.Equal(Enum.GetNames<ConfigType>()[..26], file.keys);
        Assert.Equal("""{"email":"","password":"","rid":"","register_time":0}""", file["Account"]!.print());
        Assert.Equal("""{"account_type":0,"account_id":""}""", file["GameLoginWay"]!.print());
        Assert.Equal((-1, true, "1.0"), (ConfigUtil.GetIntField(ConfigType.DeviceType), ConfigUtil.GetBoolField(ConfigType.SoundOn),
            ConfigUtil.GetStringField(ConfigType.MetaVersion)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.None, File.GetUnixFileMode(Folders.Data) & (UnixFileMode.GroupRead | UnixFileMode.OtherRead));
    }

    [Fact]
    public void Values_survive_a_restart_as_they_were()
    {
        ConfigUtil.Init();
        ConfigUtil.ModifyField(ConfigType.UiSettingChoose, JSONObject.StringJson(Nasty));
        ConfigUtil.ModifyField(ConfigType.LastShowCmpTime, new JSONObject(1_700_000_000_123));
        ConfigUtil.ModifyField(ConfigType.SoundOn, JSONObject.StringJson("on"));
        UrlReplaceModel.BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.qat;
        ConfigUtil.SetMetaVersion("12");
        ConfigUtil.Init();
        Assert.Equal(Nasty, ConfigUtil.GetStringField(ConfigType.UiSettingChoose));
        Assert.Equal(1_700_000_000_123, ConfigUtil.GetLongField(ConfigType.LastShowCmpTime));
        Assert.Equal("12", ConfigUtil.GetMetaVersion());
        UrlReplaceModel.BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.dev;

        // A string is stored where a boolean is expected.
        Assert.Equal((false, 0, 0, "on"), (ConfigUtil.GetBoolField(ConfigType.SoundOn), ConfigUtil.GetLongField(ConfigType.SoundOn),
            ConfigUtil.GetFloatField(ConfigType.SoundOn), ConfigUtil.GetStringField(ConfigType.SoundOn)));
        Assert.Null(ConfigUtil.GetField(ConfigType.LocalHostPortString));
    }

    [Fact]
    public void Scripts_read_and_write_settings()
    {
        ConfigUtil.Init();
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        Assert.Equal(["12", true, "1.0"], lua.Run("""
            ConfigUtil.SetMetaVersion("12")
            return ConfigUtil.GetMetaVersion(), ConfigUtil.GetBoolField(ConfigType.SoundOn), Const.META_VERSION
            """, "settings"));
    }

    [Theory]
    [InlineData("[1]")]
    [InlineData("SoundOn")]
    [InlineData("")]
    public void A_file_that_is_no_object_starts_anew(string text)
    {
        File.WriteAllText(FilePath, text);
        Assert.False(ConfigUtil.HasField(ConfigType.SoundOn));
        Assert.False(ConfigUtil.HasConfigFile());
        File.WriteAllText(FilePath, text);
        ConfigUtil.Init();
        Assert.True(ConfigUtil.HasField(ConfigType.SoundOn));
        Assert.Equal([text, text], Directory.GetFiles(Folders.Data, "*.damaged*").Select(File.ReadAllText));
    }

    [Theory]
    [InlineData("config.json", false, "ada@", "aea@", "ada@example.com")]            // damage, though still valid JSON
    [InlineData("config.json.spare", false, "ada@", "aea@", "ada@example.com")]
    [InlineData("config.json", true, "{\"DeviceType", "z\"DeviceType", "ada@example.com")]
    [InlineData("config.json", true, "\"LastShowCmpTime\":0}", "\"LastSh", "ada@example.com")]
    [InlineData("config.json", true, "ada@", "aea@", "aea@example.com")]             // the same one bit, edited by hand
    [InlineData("config.json", true, "\"LastShowCmpTime\":0}", "\"LastShowCmpTime\":7, /* mine */ }", "ada@example.com")]
    public void Damage_is_undone_and_a_readable_edit_stays(string file, bool isEdit, string before, string after, string email)
    {
        ConfigUtil.Init();
        AccountUtil.ModifyAccountField("ada@example.com", "secret", true);
        var path = Path.Combine(Folders.Data, file);
        var saved = File.ReadAllText(FilePath);
        var changed = File.ReadAllText(path, Encoding.Latin1).Replace(before, after, StringComparison.Ordinal);
        var time = File.GetLastWriteTimeUtc(path);
        File.WriteAllText(path, changed, Encoding.Latin1);
        File.SetLastWriteTimeUtc(path, isEdit ? time.AddSeconds(2) : time);
        ConfigUtil.Init();
        Assert.Equal(email, AccountUtil.AccountEmail);
        var isRestored = path == FilePath && File.ReadAllText(FilePath) == saved;
        Assert.Equal(isRestored ? [changed] : [], Directory.GetFiles(Folders.Data, "*.damaged").Select(File.ReadAllText));
    }

    [Fact]
    public void A_full_disk_leaves_the_old_file_whole()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs /dev/full.");
        ConfigUtil.Init();
        AccountUtil.ModifyAccountField("old@example.com", "secret", true);
        var file = File.ReadAllText(FilePath);
        File.CreateSymbolicLink(FilePath + ".new", "/dev/full");
        AccountUtil.ClearGameLoginWay();
        Assert.Equal(file, File.ReadAllText(FilePath));
    }

    [Fact]
    public void The_password_is_kept_as_a_digest_of_it_and_its_salt()
    {
        ConfigUtil.Init();
        AccountUtil.ModifyAccountField("a@example.com", "secret", true);
        Assert.Equal(Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes("secret" + Deployment.Current.PasswordSalt))),
            AccountUtil.AccountPassword);
        Assert.True(AccountUtil.HaveAccount());

        // First a password that is already enciphered, then a damaged one.
        AccountUtil.ModifyAccountField("a@example.com", CryptCompress.EncryptString("x")!, false);
        Assert.Equal("x", AccountUtil.AccountPassword);
        AccountUtil.ModifyAccountField("a@example.com", "x", false);
        Expect("password can't be read");
        Assert.Equal("", AccountUtil.AccountPassword);

        AccountUtil.UpdateAccount("b@example.com", "y", "5", 7);
        Assert.Equal(("b@example.com", "y", "5", 7),
            (AccountUtil.AccountEmail, AccountUtil.AccountPassword, AccountUtil.AccountRid, AccountUtil.AccointRegistTime));
        AccountUtil.ReplaceAccount();
        Assert.Equal(("", "", true, false),
            (AccountUtil.AccountEmail, AccountUtil.AccountPassword, AccountUtil.IsAccountReplace, AccountUtil.HaveAccount()));
        AccountUtil.ClearGameLoginWay();
        Assert.Equal((0, -1), (AccountUtil.AccountType, ConfigUtil.GetField(ConfigType.GameLoginWay)!["account_type"]!.AsInt));
    }
}
