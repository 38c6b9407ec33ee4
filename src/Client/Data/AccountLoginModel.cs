using Client.Common.Json;

namespace Client.Data;

/// <summary>The state of the account that is signing in with the "init" request.</summary>
static class AccountLoginModel
{
    static bool m_is_new_game;
    static bool m_is_new_accout;
    static bool m_is_password_login;
    static int m_acc_uid;
    static int m_new_account_sid = -1;
    static int m_new_account_pid = -1;

    /// <summary>Whether to start a new game on this account.</summary>
    public static bool AccountNewGame
    {
        get => m_is_new_game;
        set => m_is_new_game = value;
    }

    public static bool IsNewAccount
    {
        get => m_is_new_accout;
        set => m_is_new_accout = value;
    }

    public static bool AccountPasswordLogin
    {
        get => m_is_password_login;
        set => m_is_password_login = value;
    }

    public static bool IsPasswordLogin
    {
        get => m_is_password_login;
        set => m_is_password_login = value;
    }

    public static int AccUid
    {
        get => m_acc_uid;
        set => m_acc_uid = value;
    }

    /// <summary>The server on which the new account wants to play.</summary>
    public static int NewAccountSid
    {
        get => m_new_account_sid;
        set => m_new_account_sid = value;
    }

    /// <summary>The province in which the new account wants to play.</summary>
    public static int NewAccountPid
    {
        get => m_new_account_pid;
        set => m_new_account_pid = value;
    }

    public static void Init()
    {
        m_is_new_game = false;
        m_is_new_accout = false;
        m_is_password_login = false;
        m_acc_uid = 0;
        m_new_account_sid = -1;
        m_new_account_pid = -1;
    }

    /// <summary>The role id that the server chose for the account, or "" before it has answered.</summary>
    public static string ParseAccountRid() =>
        new JSONObject(Database.GetTable("account_login", need_pop: true).m_data, is_bin: false)["rid"] switch
        {
            { IsString: true } rid => rid.str,
            { IsNumber: true } rid => rid.ToString()!,       // the client sends an id of digits as a number, and a server may echo that
            _ => "",
        };
}
