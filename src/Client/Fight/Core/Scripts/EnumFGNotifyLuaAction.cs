/*
 * Names the actions of the notices that NotifyLua broadcasts to the scripts. NotifyLua turns a
 * member into text with ToString and joins it to the plugin's name, so renaming a member changes
 * the key.
 */
namespace ZorvGame;

/// <summary>The action part of a notice's key. Scripts match these names.</summary>
enum EnumFGNotifyLuaAction
{
    action_open_maincity,
    action_close_maincity,
    action_continue_timeline,
    action_start_guide,
    action_open,
    action_guidetolua,
    OnCopyRecruitFight,
    action_cangkujiaotan_finish,
    OnRegionCheckpointFight,
    action_jiuguanfightend,
    action_rpg_succeed,
    action_rpg_failed,
    action_on_leave_btn_clicked,
    action_play_story_graph_complete,
    action_start_play_cur_story_graph,
    action_stop_cur_video_text,
    action_rpg_update_rest_time,
    action_pvp_battle_output,
    action_set_has_played_timeline,
    action_open_test_mode_view,
    action_play_push_map_camera_anim,
}
