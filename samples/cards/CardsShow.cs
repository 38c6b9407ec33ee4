/*
 * Drives the card battle from the town to the formation, the fight and back, with the script
 * reporting the end through the global sample_outcome. The headless run first changes the
 * formation and backs out, then starts again, swaps two models and checks that the fight uses the
 * same models on the chosen places. It ends by comparing the result window with the battle's
 * output, and by checking that no entity or view object is left.
 */
using System.Collections;
using System.Numerics;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using ZorvGame;

namespace Samples;

/// <summary>Opens the card battle's formation. A headless run backs out once, then swaps two heroes and fights to the result.</summary>
sealed class CardsShow : PlaceShow
{
    const string Hint = "formation/heading/hint";
    const int Archer = 1, ShieldBearer = 2, Pace = 6;

    /// <summary>
    /// The formation's models by place. A swap changes the entries, so the run keeps the transforms
    /// it wants to follow.
    /// </summary>
    static Dictionary<int, Transform> Models => BattleFieldMgr.Instance.RuntimeTransDict;
    /// <summary>
    /// Empty until the script's callback has run.
    /// </summary>
    static string Outcome => Lua("return sample_outcome") as string ?? "";

    protected override IEnumerator Play()
    {
        Start();
        if (!IsHeadless) yield break;
        yield return UntilFormation();
        // Drops the model of place 3 on place 1. The next formation has to open with this change
        // kept, which the hint "Place 1: Wren" shows.
        yield return Drag(OnScreen(Models[3]), OnScreen(Models[1]) - OnScreen(Models[3]));
        yield return Click("Cards", "formation/btn_back");
        yield return Until(() => Outcome == "left" && EntityMgr.Instance.GetEntitysNum() == 0,
            "backing out led to the town, and left nothing");

        Start();
        yield return UntilFormation();
        var archer = Models[1];
        var bearer = Models[3];
        var herbalist = Models[4];
        yield return Drag(OnScreen(archer), Vector2.Zero);
        Check(Shown("Cards", Hint) == "Place 1: Wren", "a tap told who stands there, which is where he was put before");
        // The bearer goes from place 3 to 4 and the herbalist from 4 to 3; CheckSeat later looks
        // for the bearer on 4.
        yield return Drag(OnScreen(bearer), OnScreen(herbalist) - OnScreen(bearer));
        Check(Models[4] == bearer && Models[3] == herbalist, "the drag swapped the two");

        yield return Click("Cards", "formation/btn_fight");
        yield return Until(() => CMapMgr.Get() is CPVPMap, "the fight began");
        // The seats are checked as soon as the fight begins, before the heroes have walked away
        // from them.
        CheckSeat(Archer, 1, archer);
        CheckSeat(ShieldBearer, 4, bearer);
        yield return Until(() => Shown("Cards", "clock/label") == "1:28" && SceneMgr.Instance.IsLoaded(),
            "the clock runs, and the field stands again");
        Clock.Scale = Pace;
        yield return Until(() => Part("CardResult") != null, "the result came");
        // Back to normal before the wait, which would otherwise pass six times as fast.
        Clock.Scale = 1;
        yield return Wait.Seconds(1);
        var harm = Shown("CardResult", "frame/left/hero_1/damage");
        News.Tell(
            $"{Shown("CardResult", "frame/title/label")} in frame {GameServerManager.Instance.Context.currentFrameIndex}; "
                + $"the archer dealt {harm}");
        // The label groups its digits and the output doesn't: "1,234" is looked for as 1234. The
        // comma at the end keeps it from matching 12345.
        Check(((CPVPMap)CMapMgr.Get()!).BattleOutputJson.Contains($"\"id\":1,\"harm\":{harm.Replace(",", "")},"),
            "the result shows the archer's damage");
        yield return Click("CardResult", "frame/btn_continue");
        yield return Until(() => Outcome == "won" && Shown("TopBar", "gold/label") == "350", "the prize came, and the town is back");
        yield return Until(() => EntityMgr.Instance.GetEntitysNum() == 0 && CViewObjectMgr.Instance.GetList().Count == 0,
            "nothing of the battle is left");
        Sample.End();
    }

    /// <summary>
    /// Clears the outcome first, so that the "left" of an earlier try can't pass for a new one.
    /// </summary>
    static void Start() => Lua("sample_outcome = nil; require('cards').start(function(outcome) sample_outcome = outcome end)");

    /// <summary>
    /// Aims one unit above the model's origin, so that the pointer meets the body.
    /// </summary>
    static Vector2 OnScreen(Transform model) => CameraMgr.Instance.m_cam.WorldToScreen(model.Position + Vector3.UnitY).AsVector2();

    IEnumerator UntilFormation()
    {
        yield return Until(() => Shown("Cards", Hint) != "" && Models.Count == 5, "the formation opened");
        yield return Wait.Seconds(0.5);
    }

    void CheckSeat(int heroId, int place, Transform model)
    {
        // The side is part of the search, because a hero's id alone needn't be unique among both
        // teams.
        var hero = CPlayerMgr.All().First(hero => hero.GetHeroID() == heroId && hero.getCampId() == CCreature.PlayerSide);
        var seat = hero.Map.ToWorldPos(PVPConst.PVP_SELF_POS_CONFIG[place]);
        Check(hero.m_mtBase!.GetEnt(0)!.m_transform == model, $"hero {heroId} fights with the model of the formation");
        Check(hero.GetPropNum(CreatureProp.CREATURE_PROPID_CARD_BATTLE_INDEX) == place && Vector3.Distance(model.Position, seat) < 0.3f,
            $"hero {heroId} starts on place {place}");
    }
}
