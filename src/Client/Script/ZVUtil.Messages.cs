using System.Collections;
using System.Globalization;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Data;
using Engine.Objects;

namespace Client.Script;

/// <summary>Messages from scripts to compiled code.</summary>
static partial class ZVUtil
{
    const int ProgressLabel = 62079;                // the text that the loading window shows

    // ---- messages described by a JSON string

    /// <summary>
    /// Parses a JSON list such as [{"event": "shop:action_open", "params": [["id", "int", "5"]]}], and calls back for each event with its
    /// parameters. If a parameter name repeats, the first wins. A value that doesn't parse as its type throws.
    /// </summary>
    public static void GetMsgParamsByString(string args, Callback<string, Hashtable>? msg_callback)
    {
        foreach (var message in Elements(new JSONObject(args)))
        {
            var table = new Hashtable();
            foreach (var entry in Elements(message["params"]))
            {
                var key = Text(entry[0]);
                if (!table.ContainsKey(key) && ReadValue(Text(entry[1]), Text(entry[2])) is { } value) table[key] = value;
            }
            msg_callback.CallAll(Text(message["event"]), table);
        }
    }

    static IEnumerable<JSONObject> Elements(JSONObject? list)
    {
        if (list is not { IsArray: true }) yield break;
        var count = list.list_count;
        for (var i = 0; i < count; i++) yield return list.GetListAt(i)!;
    }

    static string Text(JSONObject? json) => json is { IsString: true } ? json.str : json?.print() ?? "";

    /// <summary>Parses a value. Returns null for an unknown type name.</summary>
    static object? ReadValue(string type, string text) => type switch
    {
        "string" => text,
        "bool" => bool.Parse(text),
        "int" => int.Parse(text, CultureInfo.InvariantCulture),
        "float" => float.Parse(text, CultureInfo.InvariantCulture),
        _ => null,
    };

    /// <summary>Opens each "event" of a JSON list, in the format of GetMsgParamsByString, as a URL.</summary>
    public static void OpenUrlByString(string args)
    {
        foreach (var address in Elements(new JSONObject(args))) OpenURL(StringToUri(Text(address["event"])));
    }

    public static void BroadcastMsgToCsharp(string msg_action, string param_str) =>
        MsgManager.Broadcast(msg_action, new Hashtable { ["str"] = param_str });

    public static void BroadcastMsgToCsharpWithParam(string msg_action, Hashtable param) => MsgManager.Broadcast(msg_action, param);

    /// <summary>Sets the callback that receives the messages which compiled code sends to scripts.</summary>
    public static void SetBroadcastMsgToLuaCbk(Callback<string, string>? cbk) => MsgManager.SetMsgToLuaCbk(cbk);

    /// <summary>Marks the login as finished. The loading sequence waits for this.</summary>
    public static void UpdateIsFinishedLogin() => LoginModel.IsFinishedLogin = true;

    // ---- messages of single features

    static void Send(string plugin, string action, Hashtable table) => MsgManager.Broadcast(MsgHelper.Action(plugin, action), table);

    public static void StartSLGBattle(string msg_param) => Send("SLGBattle", "action_start_battle", new() { ["battle_input"] = msg_param });

    public static void PauseSLGBattle() => Send("SLGBattle", "action_pause_battle", []);

    public static void ResumeSLGBattle() => Send("SLGBattle", "action_resume_battle", []);

    public static void ReplaySLGBattle() => Send("SLGBattle", "action_replay_battle", []);

    /// <summary>Ends the battle. msg_param is ignored.</summary>
    public static void EndSLGBattle(string msg_param) => Send("SLGBattle", "action_quit_battle", []);

    public static void StartDragonFeed(string input, string config) =>
        Send("DragonFeed", "action_start_feed", new() { ["input"] = input, ["config"] = config });

    public static void ChangeFeedDragon(string input, string config) =>
        Send("DragonFeed", "action_change_feed_dragon", new() { ["input"] = input, ["config"] = config });

    public static void NotifyCardBattleModelClicked(Transform trans) =>
        Send("CardBattle", "action_guide_model_clicked", new() { ["trans"] = trans });

    public static void UpdateLoadingProgress(float stage_2_rate, float stage_3_rate) =>
        Send("Loading", "action_check_progress",
            new() { ["cur_min_progress"] = stage_2_rate, ["cur_max_progress"] = stage_3_rate, ["lb_id"] = ProgressLabel });

    public static void InitGridBasicInfoNew(
        int size, int[] grid_id_list, int[] x_list, int[] y_list, float[] pos_x_list, float[] pos_z_list, int[] can_walk_list,
        int[] need_block_list) =>
        Send("MainCityNpc", "action_init_grid_basic_info_new", new()
        {
            ["size"] = size,
            ["grid_id_list"] = grid_id_list,
            ["x_list"] = x_list,
            ["y_list"] = y_list,
            ["pos_x_list"] = pos_x_list,
            ["pos_z_list"] = pos_z_list,
            ["can_walk_list"] = can_walk_list,
            ["need_block_list"] = need_block_list,
        });

    public static void UpdateNpcGridInfo(int[] id_list, int[] status_list, int[] area_gid_list)
    {
        if (area_gid_list.Length > 0) Send("MainCityNpc", "action_update_grid_info_by_area", new() { ["area_gid_list"] = area_gid_list });
        if (id_list.Length > 0)
            Send("MainCityNpc", "action_update_grid_info_by_build", new() { ["id_list"] = id_list, ["status_list"] = status_list });
    }
}
