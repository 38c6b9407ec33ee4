using System.Globalization;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Diagnostics;
using Client.Script;
using Engine.Content;

namespace Client.Data;

/// <summary>Languages and texts for the login screens, which are shown before any table has arrived. Main thread only.</summary>
static class LoginModel
{
    const int English = 0, ErrorCodeText = 10107;

    static JSONObject? s_account_json;
    static JSONObject? s_loading_err_json;

    /// <summary>Set by scripts when login has finished. The loading sequence waits for it.</summary>
    public static bool IsFinishedLogin;

    /// <summary>The name of the player's language, or "english" if the index is negative.</summary>
    public static string GetCurLanguageString(int index) =>
        Util.GetCurLanguageString(index < 0 ? index : ConfigUtil.GetIntField(ConfigType.LanguageId));

    /// <summary>The name of the static data file with the texts. Every player gets the English one.</summary>
    public static string GetCurDocName() => $"document_{GetCurLanguageString(-1)}.bytes.txt";
    public static string GetCurSubDocName() => $"sub_document_{GetCurLanguageString(-1)}.bytes.txt";

    public static bool IsNewInstallAccount() => !Directory.Exists(ZVUtil.GetPersistentDataPath() + "MailCache");

    public static JSONObject? GetLoginAccountJson() => s_account_json ??= Load("doc_account", "account_english ERROR!");
    public static JSONObject? GetAccountErrJson() => s_loading_err_json ??= Load("doc_loading_err", "account_err_english ERROR!");

    public static string GetLoginAccountLabel(int id) => Find(GetLoginAccountJson(), id) ?? "";
    public static string GetAccountErrLabel(int id) => Find(GetAccountErrJson(), id) ?? "Network Error!\nPlease try later";

    /// <summary>What builds for developers add to such a text.</summary>
    public static string GetErrorCodeLabel(int code) => $"{Find(GetAccountErrJson(), ErrorCodeText) ?? ", error code:"}{code}";

    /// <summary>One of these texts for a program that has no settings of its own yet; "" if there is none.</summary>
    internal static string GetErrLabelIn(int language, int id) =>
        Find(GetAccountErrJson(), id, language) ?? Find(GetAccountErrJson(), id, English) ?? "";

    static JSONObject? Load(string name, string error)
    {
        var asset = BuiltIn.Load<TextAsset>("Config/" + name);
        var json = new JSONObject(asset?.Text);
        if (asset != null) BuiltIn.Unload(asset);
        if (json.IsTable) return json;
        Debuger.LogError(error);
        return null;
    }

    /// <summary>Looks a text up in the player's language, and in English if that lacks it.</summary>
    static string? Find(JSONObject? texts, int id) =>
        Find(texts, id, ConfigUtil.GetIntField(ConfigType.LanguageId)) ?? Find(texts, id, English);

    static string? Find(JSONObject? texts, int id, int language) =>
        texts?["data"]?[language]?[id.ToString(CultureInfo.InvariantCulture)]?["info"]?.AsString;

    /// <summary>The client's language id for a system language's English name, or that of English if it isn't supported.</summary>
    public static int GetLangId(string language) => language switch
    {
        "German" => 1,
        "French" => 2,
        "Portuguese" => 3,
        "Spanish" => 4,
        "Chinese" or "ChineseSimplified" => 6,
        "ChineseTraditional" => 7,
        "Korean" => 12,
        "Italian" => 14,
        "Japanese" => 15,
        _ => English,
    };
}
