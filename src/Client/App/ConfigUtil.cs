using System.Text.Json;
using Client.Common.Files;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Client.Script;
using Engine.Devices;
using Protocol.Files;

namespace Client.App;

/// <summary>
/// The local settings, kept in memory and in config.json. Every change rewrites the whole file. Getters never fail: a missing value or one
/// of the wrong type reads as 0, false or "". Main thread only.
/// </summary>
static class ConfigUtil
{
    const string FileName = "config.json";

    static JSONObject? s_config_json;

    static string FilePath => ZVUtil.GetPersistentDataPath() + FileName;

    /// <summary>Reads the settings file, or starts a new one if it is unusable, and adds defaults for missing settings.</summary>
    public static void Init()
    {
        s_config_json = ReadFile() ?? new JSONObject(JSONObject.Type.OBJECT);
        foreach (var type in Enum.GetValues<ConfigType>())
        {
            var key = GetConfigKey(type);
            if (s_config_json.HasField(key)) continue;
            if (Default(type) is { } value)
            {
                s_config_json.AddField(key, value);
                continue;
            }
            // One setting has no default, so every start writes these two lines.
            Debuger.LogRoutineError("Your param type no default!!!" + key);
            Debuger.LogRoutineError(JSONObject.NoObject);
        }
        Save();
    }

    /// <summary>The language id of the game that keeps its settings in this folder; null if it has saved none that can be read.</summary>
    internal static int? LanguageIn(string dataFolder)
    {
        try
        {
            var settings = new JSONObject(File.ReadAllText(Path.Combine(dataFolder, FileName)));
            return settings[GetConfigKey(ConfigType.LanguageId)] is { IsNumber: true } language ? (int)language.AsLong : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static JSONObject? Default(ConfigType type) => type switch
    {
        ConfigType.DeviceType => new(-1),
        ConfigType.SoundOn or ConfigType.MusicOn or ConfigType.NewAccountSysTem => new(true),
        ConfigType.IsAccountReplaced or ConfigType.USE_QUICK_LOGIN or ConfigType.PrivacyNotify or ConfigType.HasShownCmp => new(false),
        ConfigType.DeviceConfigVersion or ConfigType.URL_TYPE or ConfigType.QUICK_LOGIN_KEY or ConfigType.LastUid or ConfigType.AccUid
            or ConfigType.ConsentFlowEnabled or ConfigType.LastShowCmpTime => new(0),
        ConfigType.VERSION => new(1.0),
        ConfigType.LanguageId => new(LoginModel.GetLangId(DeviceFacts.Language)),
        ConfigType.AccountUsername or ConfigType.PU or ConfigType.LoginFlag or ConfigType.UiSettingChoose => Text(""),
        ConfigType.MetaVersion => Text(Const.META_VERSION),
        ConfigType.MetaVersionDict =>
            new(Enum.GetNames<BACKSTAGE_SELECT_TYPE>().ToDictionary(static name => name, static _ => Const.META_VERSION)),
        ConfigType.Account => AccountUtil.NewAccount("", "", "", 0),
        ConfigType.GameLoginWay => new("""{"account_type":0,"account_id":""}"""),
        ConfigType.DeepLink => new(JSONObject.Type.OBJECT),
        _ => null,
    };

    /// <summary>Makes a JSON string without parsing the text, so that a version such as "1.0" doesn't become a number.</summary>
    static JSONObject Text(string text) => JSONObject.StringJson(text);

    /// <summary>
    /// Returns null if there is no file. An edit by hand stays if it can be read. A damaged file is restored from its spare copy,
    /// or put aside if that is damaged too.
    /// </summary>
    static JSONObject? ReadFile()
    {
        var text = CFileUtil.LoadFileWithSpare(FilePath, static file => Strict(PackedFile.Text(file)) != null);
        if (!HasConfigFile()) return null;
        var json = new JSONObject(Strict(text) ?? text);
        if (json.IsTable) return json;
        FileGuard.Run(static () => Engine.Log.Warning("settings",
            $"The settings are damaged, and kept as {SparedFile.PutAside(FilePath)}. They start anew, and an account must be signed in "
                + "again"));
        return null;
    }

    /// <summary>
    /// The object in strict JSON, without the last commas and the comments that edits by hand leave. Null if the text is no whole object:
    /// the client's own parser accepts one that is cut off, but not those commas.
    /// </summary>
    static string? Strict(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text, new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
            return json.RootElement.ValueKind == JsonValueKind.Object ? JsonSerializer.Serialize(json.RootElement) : null;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)          // the latter for half a character
        {
            return null;
        }
    }

    static void Save() => CFileUtil.SaveFileWithSpare(FilePath, s_config_json!.print());

    /// <summary>Repeats a write that has failed.</summary>
    internal static void SaveAgain()
    {
        if (IsLoaded) Save();
    }

    /// <summary>False before Init and after DeleteFile: then no setting can change.</summary>
    internal static bool IsLoaded => s_config_json != null;

    public static bool HasConfigFile() => File.Exists(FilePath);

    public static string GetConfigKey(ConfigType type) => type.ToString();

    /// <summary>Returns the live value, not a copy: changing it changes the settings, and is saved with the next write.</summary>
    public static JSONObject? GetField(ConfigType type) => s_config_json?[GetConfigKey(type)] is { IsNull: false } value ? value : null;

    public static int GetIntField(ConfigType type) => (int)GetLongField(type);

    public static long GetLongField(ConfigType type) => GetField(type) is { IsNumber: true } value ? value.AsLong : 0;

    public static float GetFloatField(ConfigType type) => GetField(type) is { IsNumber: true } value ? value.AsFloat : 0;

    public static string GetStringField(ConfigType type) => GetField(type) is { IsString: true } value ? value.str : "";

    /// <summary>A setting that developers add to the file by hand; null when it is missing.</summary>
    internal static string? GetText(string key) => s_config_json?[key] is { IsString: true } value ? value.str : null;

    public static bool GetBoolField(ConfigType type) => GetField(type) is { IsBool: true, AsBool: true };

    /// <summary>Whether the file on disk has the setting. The copy in memory is not consulted.</summary>
    public static bool HasField(ConfigType type) => ReadFile()?[GetConfigKey(type)] is { IsNull: false };

    public static void ModifyField(ConfigType type, JSONObject? value) => ModifyField(GetConfigKey(type), value);

    public static void ModifyField(string key, JSONObject? value)
    {
        if (s_config_json == null)
            throw new InvalidOperationException($"The setting '{key}' can't change: the settings aren't loaded, call Init first");
        s_config_json.AddField(key, value);
        Save();
    }

    public static void SetMetaVersion(string version)
    {
        var versions = GetField(ConfigType.MetaVersionDict) is { IsTable: true } stored ? stored : new JSONObject(JSONObject.Type.OBJECT);
        versions.AddField(UrlReplaceModel.BACKSTAGE_SELECT.ToString(), Text(version));
        ModifyField(ConfigType.MetaVersionDict, versions);
    }

    /// <summary>The meta version stored for the current back-end environment. Stores the default if there is none.</summary>
    public static string GetMetaVersion()
    {
        if (GetField(ConfigType.MetaVersionDict)?[UrlReplaceModel.BACKSTAGE_SELECT.ToString()] is { IsString: true } version)
            return version.str;
        SetMetaVersion(Const.META_VERSION);
        return Const.META_VERSION;
    }

    public static void ResetUserConfig()
    {
        var uid = UtilUserData.GetUserId();
        if (GetIntField(ConfigType.LastUid) != uid) ModifyField(ConfigType.LastUid, new JSONObject(uid));
    }

    public static void DeleteFile()
    {
        CFileUtil.DeleteFile(FilePath);
        CFileUtil.DeleteFile(FilePath + SparedFile.SpareEnding);
        s_config_json = null;
    }
}
