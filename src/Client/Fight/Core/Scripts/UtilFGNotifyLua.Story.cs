/*
 * Handles the scripts' messages about cutscenes, guide progress and story texts, mostly by reading
 * the message and passing its values to TimelineManager, StoryGameMgr or GameArchiveMgr. Some
 * handlers queue a follow-up with Later, which notifies the scripts or changes the scene. Those
 * delays are fixed numbers of milliseconds and don't wait for a cutscene to end, so a changed
 * cutscene length needs a changed delay.
 */
using System.Collections;
using System.Numerics;
using Client.Story.Graph;

namespace ZorvGame;

// The messages about cutscenes, the prologue and story texts. The plain numbers are the prologue's fixed cutscene ids.
static partial class UtilFGNotifyLua
{
    /// <summary>Where the city's cutscenes play.</summary>
    static Vector3 CityStage => new(-25, 0, -25);

    static void PlayCityTimeline(int id, Vector3 position) =>
        TimelineManager.Instance.PlayTimeLineByLua(id, position, Vector3.Zero, null, 0, false, null);

    /// <summary>
    /// The timeline continues only when the fade-in calls back, and the fade-out is requested after
    /// that.
    /// </summary>
    static void ContinueTimeline(Hashtable _) => VideoMgr.Instance.ShowFadeInEffect(() =>
    {
        TimelineManager.Instance.ContinueTimeline();
        VideoMgr.Instance.ShowFadeOutEffect(null, 1);
    }, 1);

    static void CopyRecruit(Hashtable table)
    {
        var json = Json(table);
        var pos = json["m_pos"].Int;
        var id = json["m_id"].Int;
        var building = json["m_building_id"].Int;
        // An id outside 200 to 204 is logged, but the cutscene and the notice still follow.
        if (id is < 200 or > 204) Debuger.LogError("CopyRecruit", "救援副本id未配置 默认播放中");
        TimelineManager.Instance.PlayTimeLine(1026, null, isSLG: true);
        // Built from the parsed integers, so an m_id of 201.0 goes back to the scripts as 201.
        var notice = $$"""{"m_id":{{id}},"m_pos":{{pos}},"m_building_id":{{building}}}""";
        Later(6000, () => NotifyLua(EnumFGNotifyLuaKey.MainCity, EnumFGNotifyLuaAction.OnCopyRecruitFight, notice));
    }

    static void ClickChatBuilding(Hashtable table)
    {
        const int tavern = 7;
        if (Int(table) != tavern) return;
        PlayCityTimeline(1025, CityStage);
        TimelineManager.Instance.CloseTimelineByLua(1023);
        Later(4000, static () =>
        {
            CGlobalCommonMgr.SwitchGameScene(isSLG: false);
            GameArchiveMgr.Instance.Play_JiuGuanJiaoTan();
        });
    }

    static void ClearBuildingCache(Hashtable _) => Client.Inst()?.ClearLuaFG_Config_Cache();

    static void GuideToCSharp(Hashtable table) => TimelineManager.Instance.OnGuideInfo(Json(table)["m_param"]["param"].Int);

    static void LoadEnemy(Hashtable table)
    {
        if (Int(table) == 1022) PlayCityTimeline(1022, Vector3.Zero);
    }

    static void OnGuideOrder(Hashtable table)
    {
        var archive = GameArchiveMgr.Instance;
        GameArchiveNode? node = Int(table) switch
        {
            3 => GameArchiveNode.SLG3_GuideEnd,
            2 => GameArchiveNode.SLG2_GuideEnd,
            1 when archive.TargetLoadGameArchiveNode <= GameArchiveNode.EnterSLG1 => GameArchiveNode.SLG1_GuideEnd,
            _ => null,
        };
        if (node != null) archive.SetArchiveNode(node.Value);
    }

    static void OnFightArea(Hashtable table)
    {
        // Read before the delay, so that a message without text fails inside the script's call and
        // not three seconds later.
        var text = Text(table);
        Later(3000, () => NotifyLua(EnumFGNotifyLuaKey.MainCity, EnumFGNotifyLuaAction.OnRegionCheckpointFight, text));
    }

    static void PlayStoryGraph(Hashtable table) => StoryGameMgr.Play(Text(table));

    static void HideTextRoot(Hashtable _) => StoryGameMgr.Instance?.HideTextRoot();

    static void InitHideAllText(Hashtable _) => StoryGameMgr.Instance?.InitHideAllText();

    /// <summary>
    /// The fields are read first, so a missing one throws even when there is no StoryGameMgr to
    /// show the text.
    /// </summary>
    static void SetStoryTextShow(Hashtable table)
    {
        var json = Json(table);
        var target = json["target_trans"].Text;
        var text = json["target_text"].Text;
        var seconds = json["show_time"].Float;
        StoryGameMgr.Instance?.ShowVideoText(target, text, seconds);
    }

    static void HideStoryText(Hashtable table)
    {
        var json = Json(table);
        var target = json["target_trans"].Text;
        var seconds = json["hide_time"].Float;
        StoryGameMgr.Instance?.HideVideoText(target, seconds);
    }

    static void SetTextFont(Hashtable table)
    {
        var json = Json(table);
        var target = json["target_trans"].Text;
        var r = json["r"].Float;
        var g = json["g"].Float;
        var b = json["b"].Float;
        var size = json["size"].Int;
        StoryGameMgr.Instance?.SetVideoTextFont(target, r, g, b, size);
    }
}
