using System.Collections;
using System.Text.RegularExpressions;
using Engine;
using Engine.Frames;
using Engine.Objects;
using static Samples.Sight;
using static Samples.Steps;

namespace Samples;

/// <summary>
/// Plays the whole sample game as a new player, with pointer and keys alone, and prints a line for each station. It quits with 1 at the
/// first error, missing asset or missing text, or when a station isn't reached. It needs an empty data folder.
/// </summary>
sealed partial class PlaythroughShow : Behaviour
{
    const int FramesBetweenReadings = 10, SwappedHero = 2;
    const int BattlePrize = 150, CardsPrize = 100, ExpeditionPrize = 200;

    Journey _journey = null!;

    /// <summary>The first bad line of the log. Any thread may write it.</summary>
    volatile string? _complaint;

    /// <summary>What a label shows for a text that is missing, or whose slot isn't filled.</summary>
    [GeneratedRegex(@"\bid:\d|STRING\d")]
    static partial Regex RawKey { get; }

    /// <summary>The warnings of a healthy run. Any other one tells of something missing, such as a sprite, a clip or a text.</summary>
    [GeneratedRegex(@"SyncGameTime|inc_flag:|NetParam ToUrl|ReplaceAllSameFonts done|action_uninit"
        + @"|CObjects::Teleport|ret code:(305|404),|^The film .* is skipped")]
    static partial Regex RoutineWarning { get; }

    static (string Name, Func<IEnumerator> Play)[] Stations =>
    [
        ("download and privacy notice", Download),
        ("the guide's hand and an upgrade", FollowGuide),
        ("a fogged area", TownSteps.ClearMeadow),
        ("the team", PickTeam),
        ("chapter one: film and choice", static () => Road.Go(Place.MiniGame)),
        ("chapter one: mini-game and cutscene", StorySteps.PlayMiniGame),
        ("the battle by hand", BattleSteps.FightByHand),
        ("the battle on automatic, and the boss", MeetBoss),
        ("result and reward", static () => Earn(BattlePrize, WinBattle())),
        ("the world map and a march", static () => Road.Go(Place.Cards)),
        ("the card battle", static () => Earn(CardsPrize, WorldSteps.WinCards())),
        ("an expedition", static () => Earn(ExpeditionPrize, WinExpedition())),
        ("mail", ReadMail),
        ("the other language, a reload, and the town with all that was gained", Reload),
    ];

    static int OwnedGold => Convert.ToInt32(Ask("require('shared.tables').get('player_info').gold"), null);

    protected override void Awake() => Log.Written += Hear;

    protected override void OnDestroy() => Log.Written -= Hear;

    protected override void FirstStep() => _journey = new Journey(Play());

    protected override void Step()
    {
        if (Host.QuitRequested) return;
        try
        {
            Check(_complaint == null, $"the log is clean: {_complaint}");
            if (Clock.Frame % FramesBetweenReadings == 0 && Texts().Find(static text => RawKey.IsMatch(text.Content)) is { } raw)
                throw new RoadException($"{raw.SceneObject.Path} has its text");
            if (!_journey.Step()) Host.Quit();
        }
        catch (Exception e)
        {
            Log.Error("scene", "The playthrough has failed", e);
            Host.Quit(1);
        }
    }

    void Hear(LogLine line)
    {
        if (line.IsFailure || (line.Kind == LogKind.Warning && !RoutineWarning.IsMatch(line.Text))) _complaint ??= line.Text;
    }

    static IEnumerator Play()
    {
        foreach (var (name, play) in Stations)
        {
            yield return play();
            Console.WriteLine($"{TimeSpan.FromSeconds(Clock.RealTime):m\\:ss} {name}");
        }
    }

    static IEnumerator Download()
    {
        Road.Open();
        yield return Press(static () => Road.AgreeButton, "the privacy notice, which only an empty data folder brings,");
        yield return Until(static () => Part("Loading") == null && Part("City") != null, "the town opened");
    }

    /// <summary>The guide has the sawmill upgraded, and ends on the chapter's map.</summary>
    static IEnumerator FollowGuide()
    {
        yield return Until(static () => Part("Guide") != null, "the guide greeted");
        yield return Until(static () => Part("Guide") == null, "the guide came to its end", TownSteps.FollowGuide);
        yield return Road.Home();
        Check(TownSteps.LevelOf("sawmill") == 2, "the sawmill grew");
    }

    /// <summary>A hero stays at home and is taken along again, which puts him last.</summary>
    static IEnumerator PickTeam()
    {
        yield return Road.Go(Place.Heroes);
        yield return TownSteps.ToggleHero(SwappedHero);
        yield return TownSteps.ToggleHero(SwappedHero);
        yield return Road.Home();
    }

    static IEnumerator MeetBoss()
    {
        yield return BattleSteps.RunByItself();
        yield return BattleSteps.UntilCutscene();
    }

    static IEnumerator WinBattle()
    {
        yield return BattleSteps.UntilVictory();
        yield return BattleSteps.Claim();
        yield return Until(static () => Part("Story") != null, "the chapter's map is back");
        yield return Pause(2);          // the hero walks to the node that was won
        yield return Road.Home();
    }

    static IEnumerator WinExpedition()
    {
        yield return WorldSteps.StartExpedition();
        yield return BattleSteps.RunByItself();
        yield return BattleSteps.UntilVictory();
        yield return BattleSteps.Claim();
        yield return WorldSteps.UntilMap();
    }

    static IEnumerator Earn(int prize, IEnumerator steps)
    {
        var expected = OwnedGold + prize;
        yield return steps;
        yield return Until(() => Stock("gold") == expected && OwnedGold == expected, $"the top bar shows {expected} gold");
    }

    static IEnumerator ReadMail()
    {
        yield return Road.Home();
        yield return Road.Go(Place.Mail);
        yield return TownSteps.TakeGift();
        yield return Pause(1.5);        // the counters roll
        yield return Road.Home();
    }

    static IEnumerator Reload()
    {
        var stocks = (Stock("wood"), Stock("stone"), Stock("gold"));
        yield return Road.Go(Place.Settings);
        var words = Describe();
        yield return TownSteps.ReloadBy($"[{(Ask("require('shared.texts').language() == 0") is true ? 1 : 0)}]btn_language");
        yield return Road.Go(Place.Settings);
        Check(Describe() != words, "the language has changed");
        yield return TownSteps.ReloadBy("btn_reload");

        Check((Stock("wood"), Stock("stone"), Stock("gold")) == stocks, $"the stocks are still {stocks}");
        Check(TownSteps.LevelOf("sawmill") == 2 && TownSteps.IsMeadowClear, "the town is as it was left");
        Check(Ask($"require('shared.tables').get('story').reached == 2 and require('shared.team').place_of({SwappedHero}) == 5") is true,
            "the story and the team are as they were left");
    }
}
