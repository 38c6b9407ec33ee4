using System.Text;
using Client.App;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Script;
using Engine;
using Protocol;

namespace Client.Data;

/// <summary>
/// The account that the client logs in with. It is stored in the settings and cached here after the first read. Main thread only.
/// </summary>
static class AccountUtil
{
    // Cached values. Null or -1 means that the value has not been read yet.
    static string? m_email;
    static string? m_password;
    static string? m_rid;
    static long m_regist_time = -1;
    static int m_account_type = -1;
    static string? m_account_id;
    static string? m_login_flag;

    public static bool IsAccountReplace => GetAccountReplace();
    public static string AccountEmail => m_email ??= GetAccountEmail();

    /// <summary>The salted MD5 digest of the password, as 32 upper-case hex digits.</summary>
    public static string AccountPassword => m_password ??= GetAccountPassword();
    public static string AccountRid => m_rid ??= GetAccountRid();

    /// <summary>The registration time, in seconds of the server's clock.</summary>
    public static long AccointRegistTime
    {
        get
        {
            if (m_regist_time < 0) m_regist_time = GetAccountRegistTime();
            return m_regist_time;
        }
    }

    public static int AccountType
    {
        get
        {
            if (m_account_type < 0) m_account_type = GetAccountType();
            return m_account_type;
        }
    }

    public static string AccountId => m_account_id ??= GetAccountId();
    public static string LoginFlag => m_login_flag = GetLoginFlag();

    static bool GetAccountReplace() => ConfigUtil.GetBoolField(ConfigType.IsAccountReplaced);
    static string GetAccountEmail() => Text(ConfigType.Account, "email");
    static string GetAccountRid() => Text(ConfigType.Account, "rid");
    static long GetAccountRegistTime() => Number(ConfigType.Account, "register_time");
    static int GetAccountType() => (int)Number(ConfigType.GameLoginWay, "account_type");
    static string GetAccountId() => Text(ConfigType.GameLoginWay, "account_id");
    static string GetLoginFlag() => ConfigUtil.GetStringField(ConfigType.LoginFlag);

    static string GetAccountPassword()
    {
        try
        {
            return ZVUtil.DecryptString(Text(ConfigType.Account, "password")) ?? "";
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            Log.Error("app", "The saved password can't be read, so the player has to type it again", e);
            return "";
        }
    }

    static string Text(ConfigType type, string key) => ConfigUtil.GetField(type)?[key] is { IsString: true } value ? value.str : "";

    static long Number(ConfigType type, string key) =>
        ConfigUtil.GetField(type)?[key] is { IsNumber: true } value ? Math.Max(value.AsLong, 0) : 0;

    public static bool HaveAccount() => GetAccountEmail() != "";

    public static void ClearAccount()
    {
        ForgetAccount();
        ConfigUtil.ModifyField(ConfigType.Account, NewAccount("", "", "", 0));
        ModifyAccountReplaceField(false);
    }

    static void ForgetAccount()
    {
        m_email = null;
        m_password = null;
        m_rid = null;
        m_regist_time = -1;
    }

    public static JSONObject NewAccount(string email, string password, string rid, double registerTime)
    {
        var account = new JSONObject(JSONObject.Type.OBJECT);
        account.AddField("email", JSONObject.StringJson(email));
        account.AddField("password", JSONObject.StringJson(password));
        account.AddField("rid", JSONObject.StringJson(rid));
        account.AddField("register_time", registerTime);
        return account;
    }

    public static void ClearGameLoginWay()
    {
        ClearLoadingGameLoginWay();
        SaveLoginWay(-1, "");
    }

    /// <summary>Clears the cached account id and type, so that the next access reads them from the settings.</summary>
    public static void ClearLoadingGameLoginWay()
    {
        m_account_id = null;
        m_account_type = -1;
    }

    static void SaveLoginWay(int type, string id)
    {
        var way = new JSONObject(JSONObject.Type.OBJECT);
        way.AddField("account_id", JSONObject.StringJson(id));
        way.AddField("account_type", type);
        ConfigUtil.ModifyField(ConfigType.GameLoginWay, way);
    }

    public static void ClearUid()
    {
        ModifyAccountReplaceField(false);
        ConfigUtil.ModifyField(ConfigType.USE_QUICK_LOGIN, new JSONObject(false));
        ConfigUtil.ModifyField(ConfigType.QUICK_LOGIN_KEY, new JSONObject(0));
    }

    /// <summary>Changes the cached account without saving it. The values last until the account is cleared.</summary>
    public static void UpdateAccount(string email, string password, string rid, long registerTime)
    {
        m_email = email;
        m_password = password;
        m_rid = rid;
        m_regist_time = registerTime;
    }

    public static void ReplaceAccount()
    {
        ClearAccount();
        ModifyAccountReplaceField(true);
    }

    public static void ModifyAccountReplaceField(bool replaced) =>
        ConfigUtil.ModifyField(ConfigType.IsAccountReplaced, new JSONObject(replaced));

    public static void ModifyLoginFlag(string flag) => ConfigUtil.ModifyField(ConfigType.LoginFlag, JSONObject.StringJson(flag));

    public static void ModifyNewAccountSystem(bool isNew) => ConfigUtil.ModifyField(ConfigType.NewAccountSysTem, new JSONObject(isNew));

    /// <summary>Saves a new account. Pass false for encipher if the password is already enciphered.</summary>
    public static void ModifyAccountField(string email, string password, bool encipher)
    {
        // Build the new account first, so that a failure leaves the old one in memory and on disk.
        var account = NewAccount(email, encipher ? Encipher(password) : password, AccountLoginModel.ParseAccountRid(),
            TimerManager.GameTime);
        ForgetAccount();
        ConfigUtil.ModifyField(ConfigType.Account, account);
        ModifyAccountReplaceField(false);
    }

    static string Encipher(string password) =>
        ZVUtil.EncryptString(ZVUtil.GetMd5(Encoding.UTF8.GetBytes(password + Deployment.Current.PasswordSalt)).ToUpperInvariant())!;

    public static void ModifyGameLoginWay(int type, string id)
    {
        ClearGameLoginWay();
        SaveLoginWay(type, id);
    }
}
