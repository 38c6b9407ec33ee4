/*
 * Turns a request and the client's current state into the JSON that goes to the server.
 * ToHeaderJson, ToCommonHeaderJson and ToRequestJson give the parts separately, while ToJson
 * builds header and request as one text from fresh outer objects. The separate headers reuse
 * static objects, and the common one's own fields are rewritten only when they differ from the
 * value kept in a dictionary. Init has to run first, since it builds the device fields and empties
 * these caches; nothing here takes a lock.
 */
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Services.Analytics;
using client_netio_protocol;
using Type = Client.Common.Json.JSONObject.Type;

namespace Client.Net;

/// <summary>
/// Builds the request's JSON. The header objects are shared by all requests, so a field added for one request stays for later ones.
/// </summary>
partial class NetReq
{
    /// <summary>Caches parsed JSON, and parses again only when the text changes.</summary>
    struct ParsedText
    {
        string? _text;
        JSONObject? _json;

        /// <summary>
        /// Null or empty text merges nothing and leaves the cached object as it was.
        /// </summary>
        public void MergeInto(JSONObject target, string? text)
        {
            if (string.IsNullOrEmpty(text)) return;
            if (text != _text)
            {
                _text = text;
                _json = new JSONObject(text);
            }
            // Merged even when the text is unchanged, because the target may be a new object, as
            // in ToJson.
            target.MergeTotalField(_json);
        }
    }

    /// <summary>
    /// Shared by the requests that have no parameters, so it must stay empty.
    /// </summary>
    static readonly JSONObject empty_param_json = new(Type.OBJECT);
    static readonly JSONObject last_header_json = new(Type.OBJECT);
    static readonly JSONObject last_common_header_json = new(Type.OBJECT);

    static string? s_static_info;
    /// <summary>
    /// These must not become readonly: MergeInto would then work on a copy of the struct, and its
    /// cache would be lost after each call.
    /// </summary>
    static ParsedText s_lastStaticInfo, s_lastHeaderParam, s_lastHeaderExtraParam;

    // The last value of each common header field, used to skip unchanged fields.
    static readonly Dictionary<string, string?> common_header_string_value_dict = [];
    static readonly Dictionary<string, int> common_header_int_value_dict = [];
    static readonly Dictionary<string, long> common_header_long_value_dict = [];

    static long m_last_req_time_cost;            // milliseconds

    /// <summary>
    /// Drops the static info, so SetStaticInfo has to be called after this, not before.
    /// </summary>
    public static void Init()
    {
        s_static_info = null;
        InitStaticParamJson();
        InitCommonHeaderCache();
    }

    /// <summary>
    /// Also removes the onFinished handlers, which must be added again after a new Init. The device
    /// fields and the last request cost are kept.
    /// </summary>
    public static void UnInit()
    {
        s_static_info = null;
        onFinished = null;
        ClearCommonHeaderCache();
    }

    public static void InitCommonHeaderCache() => ClearCommonHeaderCache();

    /// <summary>
    /// The common header object and the three dictionaries must be emptied together. If the
    /// dictionary still held uid 7 while the object was empty, HasChanged would report no change
    /// and the header would lack uid until the user changed.
    /// </summary>
    public static void ClearCommonHeaderCache()
    {
        last_common_header_json.Clear();
        last_header_json.Clear();
        s_lastStaticInfo = default;
        s_lastHeaderParam = default;
        s_lastHeaderExtraParam = default;
        common_header_string_value_dict.Clear();
        common_header_int_value_dict.Clear();
        common_header_long_value_dict.Clear();
    }

    /// <summary>Sets JSON that is merged into every request header.</summary>
    public static void SetStaticInfo(string? info_str) => s_static_info = info_str;

    /// <summary>Records the last request's duration in seconds. The next request reports it to the server.</summary>
    public static void SetLastNetCost(double cost) => m_last_req_time_cost = (long)(cost * 1000);

    /// <summary>
    /// Returns milliseconds, although SetLastNetCost takes seconds: 0.25 goes in and 250 comes out.
    /// </summary>
    public static long GetLastNetCost() => m_last_req_time_cost;

    public string ToRequestJson()
    {
        var json = RequestJson().ToString()!;
        RequestLog.Warn(this, "", json);
        return json;
    }

    JSONObject RequestJson()
    {
        var json = new JSONObject(Type.OBJECT);
        json.AddField("cmd", m_command);
        // AddJsonParam turns null into empty text, so this test also covers a null parameter.
        if (json_param == "") json.AddField("param", empty_param_json);
        else json.AddField("param", json_param);
        return json;
    }

    /// <summary>Builds the header fields that change with each request.</summary>
    public string ToHeaderJson()
    {
        var json = last_header_json;
        json.AddField("reqno", m_seq_num);
        json.AddField("reqcost", (double)m_last_req_time_cost);
        json.AddField("sn", m_seq_num);
        json.AddField("time", (double)TimerManager.GameTime);
        json.AddField("command", m_command);
        s_lastHeaderParam.MergeInto(json, m_json_header_param);
        s_lastHeaderExtraParam.MergeInto(json, m_json_header_extra_param);
        // The text is a snapshot, so it stays valid when the next request changes the shared
        // object.
        var text = json.ToString()!;
        RequestLog.Warn(this, "header:", text);
        return text;
    }

    /// <summary>Builds the header fields that seldom change. It returns a shared object, which the next call modifies.</summary>
    public JSONObject ToCommonHeaderJson()
    {
        var json = last_common_header_json;
        // Merged on each call, so that a value set by UpdateStaticParamJson reaches the next
        // header.
        json.MergeTotalField(staticParamJson);
        AddCommonHeaderFieldInt(json, "lg", m_is_login);
        AddCommonHeaderFieldString(json, "meta_ver", SvrMetaManager.MetaVersion);
        AddCommonHeaderFieldString(json, "in_check", UtilUserData.HasAd() ? "1" : "0");
        AddCommonHeaderFieldString(json, "ad_from_id", UtilUserData.placement);
        AddCommonHeaderFieldString(json, "ip", UtilUserData.ip);
        AddCommonHeaderFieldString(json, "adjust_did", StatAdjust._adid);
        AddCommonHeaderFieldString(json, "firebase_id", FirebaseUtil.FirebaseId);
        AddCommonHeaderFieldString(json, "net_name", ZV.NetSelection.NetSelectionMgr.CurNetName);
        AddCommonHeaderFieldInt(json, "account_type", AccountUtil.AccountType);
        AddCommonHeaderFieldString(json, "login_flag", UtilUserData.GetLoginFlag());
        AddCommonHeaderFieldInt(json, "uid", BinDatabase.UserId);
        AddCommonHeaderFieldInt(json, "sid", BinDatabase.ServerId);
        AddCommonHeaderFieldInt(json, "rtype", m_refresh_type);
        AddCommonHeaderFieldString(json, "rid", AccountUtil.AccountRid);
        AddCommonHeaderFieldLong(json, "login_time", UtilUserData.LoginTime);
        s_lastStaticInfo.MergeInto(json, s_static_info);
        return json;
    }

    /// <summary>
    /// The dictionaries know only the key, not the object. Pass the shared common header object
    /// here: another one would miss each field whose value was already recorded.
    /// </summary>
    public static void AddCommonHeaderFieldString(JSONObject json, string key, string? value)
    {
        if (HasChanged(common_header_string_value_dict, key, value)) json.AddField(key, value);
    }

    /// <summary>
    /// A key must stay with one of the three helpers, as each has its own dictionary. After int 5,
    /// then a string, then int 5 again, the last call would be skipped and the string would remain.
    /// </summary>
    public static void AddCommonHeaderFieldInt(JSONObject json, string key, int value)
    {
        if (HasChanged(common_header_int_value_dict, key, value)) json.AddField(key, value);
    }

    /// <summary>
    /// The cast to double is exact for whole numbers up to 2^53; the comparison uses the full long.
    /// </summary>
    public static void AddCommonHeaderFieldLong(JSONObject json, string key, long value)
    {
        if (HasChanged(common_header_long_value_dict, key, value)) json.AddField(key, (double)value);
    }

    /// <summary>
    /// Records the value when it returns true, so the caller must then write the field. A key's
    /// first value counts as a change even if it is null or 0: the values 0, 7, 7 give true, true,
    /// false.
    /// </summary>
    static bool HasChanged<T>(Dictionary<string, T> values, string key, T value)
    {
        if (values.TryGetValue(key, out var old) && EqualityComparer<T>.Default.Equals(old, value)) return false;
        values[key] = value;
        return true;
    }

    /// <summary>
    /// The digests of those tables that the command has returned before, so that the server can leave unchanged ones out.
    /// </summary>
    public void ToTableInfoList(List<TableInfo> table_info_list)
    {
        // Cleared before the early return, so a reused list does not keep the tables of another
        // command.
        table_info_list.Clear();
        if (BinDatabase.GetTableListByRequest(m_command) is not { } names) return;
        var listed = BinDatabase.m_use_md5_cmd_set.Contains(m_command);
        foreach (var name in names)
        {
            // A table qualifies if the filter is off, if it is in the general set, or if both the
            // command and the table are in the command-based sets. With the filter on, a table
            // found only in m_cmd_based_table_set is thus listed for some commands and not for
            // others.
            var wanted = !BinDatabase.m_use_md5_table_list_filter || BinDatabase.m_use_md5_table_set.Contains(name)
                || listed && BinDatabase.m_cmd_based_table_set.Contains(name);
            // A table without a cached digest is left out.
            if (wanted && BinDatabase.GetCachedMd5ByTableName(name) is { } digest)
                table_info_list.Add(new TableInfo { table_name = name, table_key = digest });
        }
    }

    /// <summary>The whole request, including its header, as one JSON string for HTTP.</summary>
    public string ToJson()
    {
        // A new object has no earlier fields, so the methods below write each field without asking
        // HasChanged. A field added to the common header has to be added there too if HTTP
        // requests need it.
        var header = new JSONObject(Type.OBJECT);
        header.MergeTotalField(staticParamJson);
        AddBaseParamJson(header);
        AddCustomParamJson(header);
        var whole = new JSONObject(Type.OBJECT);
        whole.AddField("header", header);
        // Uses RequestJson, not ToRequestJson, to nest an object instead of a string and to log
        // the request once.
        whole.AddField("request", RequestJson());
        var json = whole.ToString()!;
        RequestLog.Warn(this, "", json);
        return json;
    }

    /// <summary>
    /// Calls AddField directly, because the caching helpers would record values that the shared
    /// common header never received.
    /// </summary>
    void AddBaseParamJson(JSONObject json)
    {
        json.AddField("reqno", m_seq_num);
        json.AddField("lg", m_is_login);
        json.AddField("sn", m_seq_num);
        json.AddField("time", (double)TimerManager.GameTime);
        json.AddField("reqcost", (double)m_last_req_time_cost);
        json.AddField("meta_ver", SvrMetaManager.MetaVersion);
        json.AddField("command", m_command);
        json.AddField("in_check", UtilUserData.HasAd() ? "1" : "0");
        json.AddField("ad_from_id", UtilUserData.placement);
        json.AddField("ip", UtilUserData.ip);
        json.AddField("adjust_did", StatAdjust._adid);
        json.AddField("firebase_id", FirebaseUtil.FirebaseId);
        json.AddField("net_name", ZV.NetSelection.NetSelectionMgr.CurNetName);
    }

    /// <summary>
    /// Shares the parsed texts with the separate headers, so a text that either path has just
    /// parsed is not parsed again.
    /// </summary>
    void AddCustomParamJson(JSONObject json)
    {
        json.AddField("uid", BinDatabase.UserId);
        json.AddField("sid", BinDatabase.ServerId);
        json.AddField("rtype", m_refresh_type);
        json.AddField("rid", AccountUtil.AccountRid);
        json.AddField("login_time", (double)UtilUserData.LoginTime);
        s_lastStaticInfo.MergeInto(json, s_static_info);
        s_lastHeaderParam.MergeInto(json, m_json_header_param);
        s_lastHeaderExtraParam.MergeInto(json, m_json_header_extra_param);
    }
}
