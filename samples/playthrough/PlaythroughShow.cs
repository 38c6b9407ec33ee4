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
/// first error, missing asset or missing text, when a station isn't reached, or when the stocks aren't what was paid and gained. After each
/// payment the player quits, and finds the same stocks again. It needs an empty data folder. With the option --fault
/// it plays through the faults as a patient player does.
/// </summary>
sealed partial class PlaythroughShow : Behaviour
{
    const int FramesBetweenReadings = 10, SwappedHero = 2;

    static readonly Stocks s_battlePrize = new(0, 0, 150), s_cardsPrize = new(0, 0, 100), s_expeditionPrize = new(0, 0, 200);

    // The first planks, and the upgrade of the sawmill. The meadow's price, and what lies there. Full stores of the second level.
    static readonly Stocks s_guide = new(100 - 120, -60, 0), s_meadow = new(-150, 0, -50), s_find = new(120, 0, 80),
        s_stores = new(0, 90, 25);

    Journey _journey = null!;

    /// <summary>The first bad line of the log. Any thread may write it.</summary>
    volatile string? _complaint;

    /// <summary>What a label shows for a text that is missing, or whose slot isn't filled.</summary>
    [GeneratedRegex(@"\bid:\d|STRING\d")]
    static partial Regex RawKey { get; }

    /// <summary>The warnings that a run may have. Any other one tells of something missing, such as a sprite, a clip or a text.</summary>
    [GeneratedRegex(@"ret code:(305|404),|^The film .* is skipped")]
    static partial Regex HarmlessWarning { get; }

    /// <summary>What the client logs when the server misbehaves on request.</summary>
    [GeneratedRegex(@"^\[(NetSocketProtocol|NET_TRACK|loading)\]|^解密数据包失败|^RecvData error"
        + "|^The (server can't take the command|connection to the game server)")]
    static partial Regex ServerFault { get; }

    static (string Name, Func<IEnumerator> Play)[] Stations =>
    [
        ("download and privacy notice", Download),
        ("the guide's hand, the first planks and an upgrade", static () => Balance(s_guide, FollowGuide())),
        ("a fogged area", static () => Balance(s_meadow, TownSteps.ClearMeadow())),
        ("what lay there", static () => Balance(s_find, TownSteps.TakeFind())),
        ("the stores of the quarry and the market", static () => Balance(s_stores, Collect())),
        ("the team", PickTeam),
        ("chapter one: film and choice", static () => Road.Go(Place.MiniGame)),
        ("chapter one: mini-game and cutscene", StorySteps.PlayMiniGame),
        ("the battle by hand", BattleSteps.FightByHand),
        ("the battle on automatic, and the boss", MeetBoss),
        ("result and reward", static () => Balance(s_battlePrize, WinBattle())),
        ("chapter one: the toll bridge", CrossBridge),
        ("the world map and a march", static () => Road.Go(Place.Cards)),
        ("the card battle", static () => Balance(s_cardsPrize, WinCamp())),
        ("an expedition", static () => Balance(s_expeditionPrize, WinExpedition())),
        ("mail", ReadMail),
        ("the other language, a reload, and the town with all that was gained", Reload),
    ];

    /// <summary>What the newest of the server's tables has, and what the top bar shows.</summary>
    static Stocks Owned => new(OwnedOf("wood"), OwnedOf("stone"), OwnedOf("gold"));

    static Stocks Shown => new(Stock("wood"), Stock("stone"), Stock("gold"));

    static int OwnedOf(string resource) => Convert.ToInt32(Ask($"require('shared.tables').get('player_info').{resource}"), null);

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
        if (MeetsFaults && ServerFault.IsMatch(line.Text)) return;
        var isWarning = line is { Kind: LogKind.Warning, IsRoutine: false } && !HarmlessWarning.IsMatch(line.Text);
        if (line.IsFailure || isWarning) _complaint ??= line.Text;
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

    /// <summary>The guides have the sawmill emptied and upgraded, and end on the chapter's map.</summary>
    static IEnumerator FollowGuide()
    {
        yield return Until(static () => Part("Guide") != null, "the guide greeted");
        yield return Until(static () => Part("Story") != null, "the guides led to the story", TownSteps.FollowGuide);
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
        yield return BattleSteps.UntilBoss();
    }

    static IEnumerator WinBattle()
    {
        yield return BattleSteps.UntilVictory();
        yield return BattleSteps.Claim();
        yield return Until(static () => Part("Story") != null, "the chapter's map is back");
        yield return Pause(2);          // the hero walks to the node that was won
        yield return Road.Home();
    }

    static IEnumerator CrossBridge()
    {
        yield return Road.Go(Place.Story);
        yield return StorySteps.PlayBridge();
        yield return Road.Home();
    }

    static IEnumerator WinExpedition()
    {
        yield return Road.Go(Place.Expedition);
        yield return BattleSteps.RunByItself();
        yield return BattleSteps.UntilVictory();
        yield return BattleSteps.Claim();
        yield return WorldSteps.UntilMap();
    }

    /// <summary>The steps change the stocks by this much, and a quit after them changes nothing.</summary>
    static IEnumerator Balance(Stocks change, IEnumerator steps)
    {
        var expected = Owned + change;
        yield return steps;
        yield return Until(() => Owned == expected && Shown == expected, $"the player owns {expected}");
        yield return Road.Home();
        Client.UI.Facade.ZVUINew.Reload();
        yield return Until(static () => Part("Loading") != null, "the reload began");
        yield return Road.Home();
        Check(Owned == expected && Shown == expected, $"after a quit the player still owns {expected}");
    }

    static IEnumerator Collect()
    {
        yield return TownSteps.Collect("quarry");
        yield return TownSteps.Collect("market");
    }

    /// <summary>The beaten camp is gone, and its land is the player's.</summary>
    static IEnumerator WinCamp()
    {
        yield return WorldSteps.WinCards();
        yield return Until(static () => Ask("require('shared.tables').get('world_camp').camps[1].returns") != null,
            "the beaten camp is gone");
    }

    static IEnumerator ReadMail()
    {
        yield return Road.Home();
        yield return Road.Go(Place.Mail);
        yield return TownSteps.TakeGift();
        yield return Road.Home();
    }

    static IEnumerator Reload()
    {
        var stocks = Owned;
        yield return Road.Go(Place.Settings);
        var words = Describe();
        yield return TownSteps.ReloadBy($"[{(Ask("require('shared.texts').language() == 0") is true ? 1 : 0)}]btn_language");
        yield return Road.Go(Place.Settings);
        Check(Describe() != words, "the language has changed");
        yield return TownSteps.ReloadBy("btn_reload");

        Check(Shown == stocks, $"the stocks are still {stocks}");
        Check(TownSteps.LevelOf("sawmill") == 2 && TownSteps.IsMeadowClear, "the town is as it was left");
        Check(Ask($"require('shared.tables').get('story').reached == 2 and require('shared.team').place_of({SwappedHero}) == 5") is true,
            "the story and the team are as they were left");
    }
}
