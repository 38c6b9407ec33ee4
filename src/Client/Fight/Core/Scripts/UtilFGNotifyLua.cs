using System.Collections;
using System.Globalization;
using Client.App;
using Client.Common;

namespace ZorvGame;

/// <summary>
/// Carries messages between the fight game and the scripts. A handler runs inside the script's call, and its exception becomes that
/// script's error, so each one reads its whole request before it changes anything.
/// </summary>
static partial class UtilFGNotifyLua
{
    const string User = "user", City = "SLGMainCity", Battle = "RIZIridAved";

    static readonly (string Plugin, string Action, Callback<Hashtable> Handle)[] s_handlers =
    [
        (User, "action_continue_timeline", ContinueTimeline),
        (City, "action_attck_building", AttackBuilding),
        (City, "action_expedition_battle", ExpeditionBattle),
        (City, "action_arena_battle", ArenaBattle),
        (City, "action_attck_Betabuilding", AttackBetaBuilding),
        (City, "action_recruit_building", CopyRecruit),
        (City, "action_click_chat", ClickChatBuilding),
        (City, "action_clear_building_cache", ClearBuildingCache),
        (User, "action_guidetocsharp", GuideToCSharp),
        (City, "action_load_enemy", LoadEnemy),
        (City, "action_guide_order", OnGuideOrder),
        (Battle, "action_rpg_finished", OnRPGFinished),
        (User, "action_show_areafight", OnFightArea),
        (User, "action_playstart_timeline", PlayStartTimeline),
        (Battle, "action_close_leave_attention", action_close_leave_attention),
        (Battle, "action_temp_leave", action_temp_leave),
        (Battle, "action_give_up", action_temp_leave),
        (User, "action_play_story_graph", PlayStoryGraph),
        (User, "action_hide_story_root", HideTextRoot),
        (User, "action_set_story_text", SetStoryTextShow),
        (User, "action_hide_story_text", HideStoryText),
        (User, "action_init_hide_all_story_text", InitHideAllText),
        (User, "action_set_story_text_font", SetTextFont),
        (User, "action_test_mode_skill_btn_click", action_test_mode_skill_btn_click),
        (User, "action_test_mode_max_hp", action_test_mode_max_hp),
    ];

    static readonly Dictionary<(EnumFGNotifyLuaKey, EnumFGNotifyLuaAction), string> s_keys = [];

    /// <summary>The id of the last building attack.</summary>
    public static int FgCheckPointId;

    /// <summary>The kind of the battle that was started last.</summary>
    public static EnumTPSBattleType tpsBattleType;

    public static void NotifyLua(EnumFGNotifyLuaKey key, EnumFGNotifyLuaAction action, string param)
    {
        if (!s_keys.TryGetValue((key, action), out var joined))
        {
            joined = MsgHelper.Action(key.ToString(), action.ToString());
            s_keys[(key, action)] = joined;
        }
        MsgManager.BroadcastToLua(joined, param);
    }

    /// <summary>Call once for each start of the client. Listeners add up until a reload clears the bus.</summary>
    public static void InitListener()
    {
        tpsBattleType = EnumTPSBattleType.MainCity;
        foreach (var (plugin, action, handle) in s_handlers) MsgManager.AddListener(MsgHelper.Action(plugin, action), handle);
    }

    // Entries of a message's table are read as text, so that 5, 5.0 and "5" are the same.

    static string Text(Hashtable table, string key = "str") =>
        table[key] is { } value
            ? Convert.ToString(value, CultureInfo.InvariantCulture)!
            : throw new FormatException($"the message lacks the entry \"{key}\"");

    static int Int(Hashtable table, string key = "str") =>
        int.TryParse(Text(table, key), CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"{key} must be a whole number");

    static bool Bool(Hashtable table, string key) =>
        bool.TryParse(Text(table, key), out var value) ? value : throw new FormatException($"{key} must be true or false");

    static ScriptRequest Json(Hashtable table) => ScriptRequest.Parse(Text(table));

    /// <summary>Runs the action after a delay on CFrameTimeMgr. The start of a battle or a reload cancels it.</summary>
    static void Later(int milliseconds, Action action) => CFrameTimeMgr.Instance.RegisterEvent(milliseconds, action);
}
