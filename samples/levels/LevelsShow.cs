/*
 * Runs the sample battles either by keys or, without a window, as a series of claims. Prepare
 * hooks up the listeners, Begin or BeginCards resets _won and starts a battle, and the GameOver
 * listener sets _won when it is decided. PlayOut builds on that: it starts a battle, lets frames
 * pass until _won has a value, and can collect a hash per frame. Check compares two such lists to
 * show that the same request plays out in the same way.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays the sample game's battle, card battle and expedition in the plot. Without a window it must win all three, lose the battle
/// with the archer alone, and repeat the first battle exactly.
/// </summary>
sealed class LevelsShow : BattleShow
{
    /// <summary>
    /// FrameLimit ends a battle that nobody wins. _won is then still null, so a claim of victory
    /// and a claim of defeat both fail.
    /// </summary>
    const int FastPace = 8, HeadlessPace = 32, FrameLimit = 4000;

    /// <summary>The plot keeps the point this many units ahead of the controlled hero in view.</summary>
    const int LookAhead = 27;

    /// <summary>The colour of each AI state, by its number.</summary>
    static readonly uint[] s_stateColors = [0, 0x9aa3ab, 0xf4efe3, 0xf5b942, 0xc08cf5, 0x6fe3d0];

    /// <summary>Null until the battle is over.</summary>
    bool? _won;

    string _cardResult = "", _caption = "";
    bool _isFast;

    [Setting] public Text Title { get; set; } = null!;

    protected override string Situation =>
        $"{WhoPlays()}{Progress()}, {PlainBattle.Frame * EGameFSP.clientFrameMsTime / 1000} s{(_isFast ? ", fast" : "")}\n";

    string WhoPlays()
    {
        if (CMapMgr.Get() is CPVPMap) return "Both teams play by themselves";
        return Battle.Panels.isAutoPlay ? "Automatic" : "Steering";
    }

    string Progress()
    {
        if (_won is { } won) return won ? ", won" : ", lost";
        var wave = GameShotMgr.Instance.GetCurShotID();
        return wave > 0 ? $", wave {wave}" : "";
    }

    protected override void Play()
    {
        Prepare();
        Begin("The landing", SampleLevels.Battle());
    }

    protected override void ReadKeys()
    {
        if (Input.KeyDown(Key.Digit1)) Begin("The landing", SampleLevels.Battle());
        if (Input.KeyDown(Key.Digit2)) BeginCards();
        if (Input.KeyDown(Key.Digit3)) Begin("The raiders' camp", SampleLevels.Expedition());
        if (Input.KeyDown(Key.Tab)) Battle.SetAutomatic(!Battle.Panels.isAutoPlay);
        if (Input.KeyDown(Key.F)) _isFast = !_isFast;
        // Set again on each call while a level runs, so a change of _isFast works at once. With no
        // map, or a finished level, the scale is left alone.
        if (CMapMgr.Get() is { IsLevelOver: false }) Clock.Scale = _isFast ? FastPace : 1;
        // Tells a caption once, when it changes. An empty one is remembered but not told, so the
        // same caption can be told again after a gap.
        if (Battle.Panels.Caption != _caption)
        {
            _caption = Battle.Panels.Caption;
            if (_caption != "") News.Tell(_caption);
        }
        // Without a controlled hero the view stays where it is, and Space and Q do nothing.
        if (CPlayerMgr.GetMaster() is not { } master) return;
        Plot.KeepInView(master.m_curPos.ToVector2() + new Vector2(0, LookAhead));
        // Space reloads when the hero has no bullet left, and attacks otherwise.
        if (Input.KeyDown(Key.Space) && master.GetBulletNum() < 1) master.PlayReloadBullet();
        else if (Input.KeyDown(Key.Space)) master.m_AiMaster!.OnSkillEvent(SkillSlot.Attack);
        if (!Input.KeyDown(Key.Q)) return;
        // Q reaches beyond the controlled hero: each living hero with full energy uses the
        // ultimate skill.
        foreach (var hero in CPlayerMgr.All().Where(static hero => !hero.IsDie() && hero.GetEnergy() >= hero.GetEnergyMax()))
            hero.PlayerUseSkillByIndex(SkillSlot.Ultimate);
    }

    protected override IEnumerator Check()
    {
        Prepare();
        List<ulong> first = [], second = [];
        yield return PlayOut(() => Begin("", SampleLevels.Battle()), first);
        Claim(_won == true, $"The battle is won in frame {PlainBattle.Frame}");
        yield return PlayOut(BeginCards);
        // The card battle must also have reached the scripts, so the text caught by the listener
        // in Prepare is searched for its result.
        Claim(_won == true && _cardResult.Contains("\"result\":1,"),
            $"The card battle is won in frame {PlainBattle.Frame}, and the scripts have its result");
        yield return PlayOut(() => Begin("", SampleLevels.Expedition()));
        Claim(_won == true, $"The expedition is won in frame {PlainBattle.Frame}");
        yield return PlayOut(() => Begin("", PlainBattle.Request(SampleLevels.Landing, 1)));
        Claim(_won == false, $"The archer alone loses in frame {PlainBattle.Frame}");
        yield return PlayOut(() => Begin("", SampleLevels.Battle()), second);
        // The count guards against two empty lists, which would be equal too. SequenceEqual also
        // fails if one battle lasted longer.
        Claim(first.Count > 0 && first.SequenceEqual(second), $"The battle, played again, has the same hash in all {first.Count} frames");
    }

    static void DrawMinds(PlotPen pen)
    {
        foreach (var creature in CPlayerMgr.All().Concat<CCreature>(CMonsterMgr.All()))
        {
            // Passes over the dead, creatures without an AI and those whose AI is paused.
            if (creature.IsDie() || creature.Ai is not { IsPause: false } ai) continue;
            var pos = creature.m_curPos.ToVector2();
            // The state's number is the index, so only states 0 to 5 have a colour; a new state
            // needs an entry in s_stateColors, or drawing throws.
            var color = s_stateColors[(int)ai.State];
            pen.Ring(pos, creature.IsBoss() ? 3.4f : 2.3f, 0.3f, PlotPen.Rgb(color));
            if (ai.HasEnemy())
                pen.Line(pos, ai.GetCurEnemy()!.m_curPos.ToVector2(), 0.15f,
                    PlotPen.Rgb(creature.getCampId() == CCreature.PlayerSide ? 0xa8cbffu : 0xff9d94u, 0.55f));
        }
    }

    /// <summary>
    /// Meant to be called once, before the first battle: a second call would add the handlers
    /// again, and each tip and result would be told twice.
    /// </summary>
    void Prepare()
    {
        Battle.SetAutomatic(true);
        Plot.Drawing += DrawMinds;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.ShowTips, tip => News.Tell((string)tip!));
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.GameOver, won =>
        {
            _won = (bool)won!;
            News.Tell(_won == true ? "Victory!" : "Defeat.");
        });
        MsgManager.SetMsgToLuaCbk((key, text) =>
        {
            if (key.Contains(nameof(EnumFGNotifyLuaAction.action_pvp_battle_output))) _cardResult = text;
        });
    }

    void Begin(string title, StartGamePara request)
    {
        Title.Content = title;
        // Cleared before the start, as a result left from the last battle would end PlayOut's loop
        // at once.
        _won = null;
        Plot.Centre = new Vector2(64, 48);
        Plot.Span = 68;
        PlainBattle.Start(request);
    }

    void BeginCards()
    {
        Title.Content = "Card battle";
        _won = null;
        Plot.Centre = new Vector2(21, 21);
        Plot.Span = 52;
        PlainBattle.StartCardsNow(SampleLevels.CardBattleJson);
    }

    /// <summary>Plays a battle to its end, and notes the hash of each frame until then.</summary>
    IEnumerator PlayOut(Action begin, List<ulong>? hashes = null)
    {
        // The previous battle is stopped before the callback is replaced, so its frames can't add
        // to the new list.
        PlainBattle.Logic.Stop();
        // Assigned rather than added, so a battle played without a list also ends the recording of
        // the one before.
        Battle.AfterFrame = _ =>
        {
            if (_won == null) hashes?.Add(StateHash.Now());
        };
        begin();
        while (_won == null && PlainBattle.Frame < FrameLimit)
        {
            // Set anew before each frame, because ReadKeys and others may write the scale as well.
            Clock.Scale = HeadlessPace;
            yield return null;
        }
    }
}
