using Client.App;
using Client.Common.Json;
using Client.Data;
using Client.Net;
using Client.Resources;
using Client.Resources.Pools;

namespace Client.Script;

// The saved account, the settings, the flags that the request "init" reads, and downloads.
static partial class ZVUtil
{
    public static void UpdateAccount(string email, string password, string rid, long register_time) =>
        AccountUtil.UpdateAccount(email, password, rid, register_time);
    public static void ModifyAccountField(string email, string password) => AccountUtil.ModifyAccountField(email, password, encipher: true);
    public static void ModifyLoginFlag(string login_flag) => AccountUtil.ModifyLoginFlag(login_flag);
    public static void ModifyNewAccountSystem(bool is_new_account_sys) => AccountUtil.ModifyNewAccountSystem(is_new_account_sys);
    public static void ModifyGameLoginWay(int account_type, string account_id) => AccountUtil.ModifyGameLoginWay(account_type, account_id);
    public static void ClearLoadingGameLoginWay() => AccountUtil.ClearLoadingGameLoginWay();
    public static void ClearUid() => AccountUtil.ClearUid();
    public static void ModifyField(string type, int val) => ConfigUtil.ModifyField(type, new JSONObject(val));
    public static void ModifyField(string type, string val) => ConfigUtil.ModifyField(type, JSONObject.StringJson(val));

    public static void SetNewAccountInfo(bool is_new_account, int sid, int pid)
    {
        AccountLoginModel.IsNewAccount = is_new_account;
        AccountLoginModel.NewAccountSid = sid;
        AccountLoginModel.NewAccountPid = pid;
    }

    public static void SetAccountNewGame(bool is_new_game) => AccountLoginModel.AccountNewGame = is_new_game;
    public static void SetAccountPasswordLogin(bool is_password_login) => AccountLoginModel.IsPasswordLogin = is_password_login;
    public static void SetAccUid(int acc_uid) => AccountLoginModel.AccUid = acc_uid;

    public static bool IsAssetDownloaded(string pkg_name, string asset_name, bool start_download, int priority) =>
        AssetUpdateManager.IsAssetDownloaded(pkg_name, asset_name, start_download, priority);

    public static float GetDungeonPreDownloadProgress() => ResMgr.GetPreDownLoadProgress();

    public static void SetNetReqQueueNeedLock(bool needLock) => NetReqQueue.needNetReqQueueLock = needLock;
}
