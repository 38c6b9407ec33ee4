/*
 * Follows a Lua script from the ferry's crossing into the first battle, the chief's cutscene, the
 * skill guide and a second battle. The parts run in this order because the second battle checks
 * that the cutscene and the guide, once seen, don't come again. Meanwhile LateStep() notes in
 * _seen what the cutscene shows, and Arrival() compares that list with the expected one. With a
 * window, Play() only starts the script and leaves the rest to the player.
 */
using System.Collections;
using System.Numerics;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays a script's timeline over the town, and then the first battle from the chief's arrival on. A headless run taps through both,
/// follows the skill guide, and checks that the second battle skips the cutscene.
/// </summary>
sealed class CutsceneShow : PlaceShow
{
    const int Archer = 1;

    /// <summary>Where the cutscene leaves the chief, in logic units.</summary>
    static readonly Vector2d s_chiefsEnd = new(64, 100);

    /// <summary>
    /// Holds a state only when it differs from the one before, so a subtitle that stays for a
    /// hundred frames is one entry.
    /// </summary>
    readonly List<string> _seen = [];

    static TimelineManager Timelines => TimelineManager.Instance;
    static UIPanelBattleControl Controls => BattleControlModule.Current!.m_ui!;
    static int LogicFrame => GameServerManager.Instance.Context.currentFrameIndex;
    static bool IsPaused => GameServerManager.Instance.IsPause();
    static bool ShowsHeads => HeadModule.Current!.m_ui!.SceneObject.Active;

    protected override IEnumerator Play()
    {
        // Waits for the loading to end as well, since the script needs the town in place.
        yield return Until(static () => Lua("return require('city').is_shown()") is true && !ClientInit.IsLoading, "the town stands");
        Lua("require('ferry_and_chief')()");
        if (!IsHeadless) yield break;
        yield return Crossing();
        yield return Arrival();
        yield return SkillGuide();
        yield return SecondBattle();
        Sample.End();
    }

    IEnumerator Crossing()
    {
        yield return TapThroughTalk("Ferryman", "All ashore");
        Check(Scene.Find("tl_ferry_crosses") != null, "the ferry lies at its landing during the talk");
        yield return Until(static () => CMapMgr.Get() != null, "the battle began after the crossing");
        Check(Scene.Find("tl_ferry_crosses") == null, "the script has closed its timeline");
    }

    IEnumerator Arrival()
    {
        yield return Until(static () => Timelines.isPlaying, "the level asked for the cutscene");
        // Kept to prove, after all the talk and taps, that the battle's logic hasn't moved on by a
        // single frame.
        var frame = LogicFrame;
        Check(!ShowsHeads && !IsOnTips("BossHPRoot") && !IsOnTips("BossWarning"),
            "heads, the boss's bar and his warning wait for the cutscene");
        yield return TapThroughTalk("Chief Ironpot", "That was a good gate");
        yield return Until(static () => Impatience.GuideButton != null, "the guide button came");
        yield return Wait.Seconds(0.5);
        Check(Impatience.GuideButton!.Require<Text>("Tips/TipText").Content == "Press to continue", "it says what to do");
        yield return Click(Impatience.GuideButton!);
        Check(LogicFrame == frame, "the logic stood still");
        yield return Until(static () => !Timelines.isPlaying, "the cutscene ended");

        string[] expected = ["", "Someone knocks from inside.", "The chief comes for the ferry.", "", "talk", "", "guide", ""];
        // States noted before the first empty screen, such as controls still showing, are dropped.
        // From there on the list must match entry by entry, with the empty strings as the gaps
        // between parts.
        Check(_seen.SkipWhile(state => state != "").SequenceEqual(expected),
            $"the cutscene's parts came in order, not as: {string.Join(" | ", _seen)}");
        yield return Until(static () => Controls.IsShow(), "the controls came back");
        yield return CheckChiefFights();
        News.Tell("The chief has arrived");
    }

    IEnumerator SkillGuide()
    {
        yield return Click(Controls.Require<Transform>("panel/dynamic/ManualBtn"));
        // Shows that automatic play works before it is switched off again, so that the ultimate is
        // cast by the press on the guide and not by itself.
        yield return Until(static () => CPlayerMgr.GetMaster()!.GetEnergy() > 0, "the archer attacked on automatic");
        yield return Click(Controls.Require<Transform>("panel/dynamic/AutoFightBtn"));
        var archer = FillEnergy();
        yield return Until(static () => Impatience.ForcedGuide != null, "the skill guide came with the archer's full energy");
        var hand = ScreenPoint(Impatience.ForcedGuide!);
        // The hand and the portrait are compared on the screen, where less than 24 pixels apart
        // counts as pointing at it.
        var portrait = ScreenPoint(Controls.IconOf(Archer)!.Icon.Transform);
        Check(Clock.Scale == 0 && Vector2.Distance(hand, portrait) < 24, "time stands, and the hand points at his portrait");
        yield return Drag(hand, Vector2.Zero);
        // Casting spends energy, so a value below the maximum is the sign that the ultimate went
        // off.
        yield return Until(() => archer.GetEnergy() < archer.GetEnergyMax(), "the press cast his ultimate");
        Check(Clock.Scale > 0 && !IsPaused && Impatience.ForcedGuide == null, "the battle went on");
        FillEnergy();
        // No frame passes between FillEnergy() and this check, so it sees only what setting the
        // energy brings about at once. The two checks in SecondBattle() work the same way.
        Check(!IsPaused, "his second full energy brings no guide");
        News.Tell("The guide has taught the first skill");
    }

    IEnumerator SecondBattle()
    {
        // The old map is kept so that the wait below can tell the new battle from the finished one
        // by identity.
        var first = CMapMgr.Get();
        Lua("ZVUtil.BroadcastMsgToCsharp('RIZIridAved:action_rpg_finished', '')");
        yield return Until(() => CMapMgr.Get() != first && CMonsterMgr.GetBoss() != null, "the chief came again");
        // Must be read as soon as the chief is there, as the pause of a skipped cutscene is short
        // and the next wait expects its end.
        Check(IsPaused && !Timelines.isPlaying, "the cutscene that was seen is skipped");
        yield return Until(static () => !IsPaused, "the battle went on after the skip");
        yield return CheckChiefFights();
        FillEnergy();
        Check(Impatience.ForcedGuide == null, "the player has had the skill guide");
        // With the handler gone, nobody holds the guide back, and the same full energy that
        // brought nothing just above now brings it.
        BattleControlModule.Current!.CheckShouldShowSkillGuideHandler = null;
        FillEnergy();
        Check(Impatience.ForcedGuide != null, "without the script's word, it counts anew in each battle");
        News.Tell("The second battle has skipped the cutscene");
    }

    /// <summary>
    /// Used after the played cutscene and after the skipped one, so both must leave the chief in
    /// the same place and the battle in the same state.
    /// </summary>
    IEnumerator CheckChiefFights()
    {
        var chief = CMonsterMgr.GetBoss()!;
        var model = chief.m_mtBase!.GetEnt(0)!.m_transform!;
        // Logic units are half a world unit here: (64, 100) in the logic is (32, 0, 50) in the
        // scene. The model must also have no parent, so nothing else carries it along.
        Check(chief.m_DefaultPos == s_chiefsEnd && model.Parent == null && Vector3.Distance(model.Position, new Vector3(32, 0, 50)) < 1,
            "the chief stands before the gate");
        // A forward Z near -1 means that he looks back along the Z axis; less than about 26
        // degrees off still passes.
        Check(model.Forward.Z < -0.9f && !IsPaused && ShowsHeads && IsOnTips("BossHPRoot"),
            "he faces the heroes, and the battle runs with its bars");
        yield return Until(static () => IsOnTips("BossWarning"), "the boss's warning followed");
        yield return Until(ShowsTip, "so did the count of his wave");
        yield return Until(static () => !IsOnTips("BossWarning"), "the warning closed");
    }

    IEnumerator TapThroughTalk(string speaker, string start)
    {
        // Waits until the line is still being written, because only then does the first tap
        // complete it. The second tap, after the check, moves the talk on.
        yield return Until(static () => ChatMgr.Instance.curChatStatus == ChatMgr.ChatStrStatus.Growing, $"the {speaker} began to talk");
        var talk = Impatience.Talk!;
        yield return Click(talk);
        Check(talk.Require<Text>("NameBG/NameText").Content == speaker && talk.Require<Text>("ChatText").Content.StartsWith(start),
            $"a tap showed the {speaker}'s whole line");
        yield return Click(talk);
    }

    /// <summary>
    /// Sets the energy directly instead of waiting for attacks to fill it, and returns the archer
    /// so that the caller can watch him spend it.
    /// </summary>
    static CMasterPlayer FillEnergy()
    {
        var archer = CPlayerMgr.GetMaster()!;
        archer.SetPropNum(CreatureProp.CREATURE_PROPID_ENERGY, archer.GetEnergyMax());
        return archer;
    }

    static bool IsOnTips(string part) => PartOfTips(part).Active;

    /// <summary>
    /// Counts as showing once a text is found below ItemRoot, since the tips appear there as
    /// children.
    /// </summary>
    static bool ShowsTip() => PartOfTips("ItemRoot").GetBelow<Text>() != null;

    static SceneObject PartOfTips(string part) =>
        RotateTipModule.Current!.m_ui!.Require<Transform>("panel/dynamic/" + part).SceneObject;

    /// <summary>Notes each change of what the cutscene has on the screen.</summary>
    protected override void LateStep()
    {
        // Runs late in the frame and only while a timeline plays, so the list has no entries from
        // the battle itself.
        if (!IsHeadless || TimelineManager.Instance is not { isPlaying: true }) return;
        var showing = Showing();
        if (_seen.LastOrDefault() != showing) _seen.Add(showing);

        static string Showing()
        {
            // The order decides when several things show at once: a talk over a subtitle is noted
            // as talk. The subtitle's panel is asked last, and an inactive one gives the empty
            // string.
            if (Controls.IsShow()) return "controls";
            if (ShowsTip()) return "tip";
            if (Impatience.Talk != null) return "talk";
            if (Impatience.GuideButton != null) return "guide";
            var subtitle = GUIMgr.m_PanelRoot!.Find("panel_subtitle(Clone)")!;
            return subtitle.SceneObject.Active ? subtitle.Require<Text>("SubTitle").Content : "";
        }
    }
}
