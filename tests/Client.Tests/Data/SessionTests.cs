using Client.App;
using Client.App.Windows;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Tests.Net;
using Xunit;

namespace Client.Tests.Data;

public class SessionTests : NetTest
{
    [Fact]
    public void The_quickest_answer_sets_the_clock()
    {
        TimerManager.SetGameTime(0);
        long Sync(long serverMilliseconds, long roundTrip)
        {
            BinDatabase.SyncGameTime("init", serverMilliseconds * 1000, TimerManager.AccUnixTime - roundTrip);
            return BinDatabase.m_sync_precise_time;
        }
        Assert.InRange(Sync(100_000, 1000), 100_500, 100_550);
        Assert.Equal(BinDatabase.m_sync_precise_time, TimerManager.GameTimeMs);
        Assert.InRange(Sync(101_000, 2000), 100_500, 100_550);       // a slower round trip is ignored
        Assert.InRange(Sync(101_000, -5000), 100_500, 100_550);      // the device's clock was set back
        Assert.InRange(Sync(101_000, 200), 101_100, 101_150);
        Assert.InRange(Sync(104_000, 1000), 104_500, 104_550);       // the server's clock is far ahead: sync starts over
    }

    [Fact]
    public void The_user_is_known_before_the_login()
    {
        void Set(ConfigType type, object value) => ConfigUtil.ModifyField(type, new JSONObject($"{value}".ToLowerInvariant()));
        var release = Const.IS_RELEASE;
        try
        {
            Const.IS_RELEASE = false;
            Set(ConfigType.LastUid, 5);
            Set(ConfigType.QUICK_LOGIN_KEY, 9);
            Set(ConfigType.USE_QUICK_LOGIN, true);
            BinDatabase.UserId = 7;
            (int, int) Ids() => (UtilUserData.GetUserId(), BinDatabase.UserId);

            UtilUserData.SetUserId(0);
            Assert.Equal((5, 9), Ids());
            UtilUserData.SetUserId(7);
            Assert.Equal((9, 9), Ids());
            BinDatabase.LoginOver = true;
            Assert.Equal((7, 7), Ids());
        }
        finally
        {
            Const.IS_RELEASE = release;
            UtilUserData.SetUserId(0);
        }
    }

    [Fact]
    public void Texts_of_the_start_have_a_substitute()
    {
        Assert.Equal(("OK", ""), (LoginModel.GetLoginAccountLabel(62031), LoginModel.GetLoginAccountLabel(1)));
        Assert.StartsWith("The disk is full", LoginModel.GetAccountErrLabel(10096), StringComparison.Ordinal);
        ConfigUtil.ModifyField(ConfigType.LanguageId, new JSONObject(19));
        Assert.Equal(("OK", "Network Error!\nPlease try later"),
            (LoginModel.GetLoginAccountLabel(62031), LoginModel.GetAccountErrLabel(1)));
        Assert.StartsWith("The disk is full", LoginModel.GetAccountErrLabel(10096), StringComparison.Ordinal);
        Assert.Equal(", error code:5", LoginModel.GetErrorCodeLabel(5));
        Assert.Equal("document_english.bytes.txt", LoginModel.GetCurDocName());
        ConfigUtil.ModifyField(ConfigType.LanguageId, new JSONObject(1));
        Assert.Equal(", Fehlercode: 5", LoginModel.GetErrorCodeLabel(5));
    }

    [Fact]
    public void The_choices_of_a_sign_in_go_out_with_one_start_only()
    {
        string Sent() => string.Join(' ',
            "new_game_flag acc_uid new_sid province_id default_login".Split(' ').Select(key => LoadingCtl.InitBody()[key]));
        AccountLoginModel.AccountNewGame = true;
        AccountLoginModel.AccountPasswordLogin = true;
        AccountLoginModel.IsNewAccount = true;
        AccountLoginModel.AccUid = 7;
        AccountLoginModel.NewAccountSid = 8;
        AccountLoginModel.NewAccountPid = 9;
        Assert.Equal("1 7 8 9 1", Sent());
        AccountLoginModel.Init();
        Assert.Equal(("0 0 -1 -1 0", false, false), (Sent(), AccountLoginModel.IsNewAccount, AccountLoginModel.AccountPasswordLogin));
    }

    [Fact]
    public void The_role_comes_with_the_account()
    {
        Assert.Equal("", AccountLoginModel.ParseAccountRid());
        BinDatabase.AddTable("account_login", 0, """{"rid":"r1"}"""u8.ToArray(), 0, 1, null);
        Assert.Equal("r1", AccountLoginModel.ParseAccountRid());
        BinDatabase.AddTable("account_login", 0, """{"rid":12345678901}"""u8.ToArray(), 0, 1, null);
        Assert.Equal("12345678901", AccountLoginModel.ParseAccountRid());
    }
}
