/*
 * Starts the client, waits for the login and tells the scripts to begin a battle; a headless run
 * then plays it through posted input. The first run of Play goes through Win and GiveUp, sets
 * _hasReloaded and reloads the client, and that flag sends the next run to Lose, which ends the
 * sample. Begin checks the state at the start of a battle, and Chase keeps the hero walking
 * towards enemies while a claim is awaited. Meanwhile LateStep compares the bars with the battle's
 * logic. The steps build on each other: the speed, the automatic mode and the gold left by one
 * battle are checked in the next.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.Data;
using Client.Script;
using Client.UI.Facade;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Controls;
using ZorvGame;

namespace Samples;

/// <summary>
/// Starts the game's scripts on the first battle. A headless run plays three with pointer and keys: it wins one, gives one up,
/// reloads the client, and loses the last.
/// </summary>
sealed class PanelsShow : WindowShow
{
    /// <summary>
    /// The part of the panels' hierarchy that Part and IsActive search; paths given to them start
    /// below it.
    /// </summary>
    const string Dynamic = "panel/dynamic/";
    /// <summary>
    /// Archer is a hero's id, as IconOf takes it. Range is the distance at which Chase stops
    /// walking.
    /// </summary>
    const int Archer = 1, Range = 16;

    bool _hasReloaded;

    /// <summary>Tests and benchmarks set this, so that a headless run only starts the battle.</summary>
    public static bool IsLeftAlone { get; set; }

    /// <summary>
    /// Throws while there is no controls panel, so LateStep asks the module itself before it uses
    /// this.
    /// </summary>
    static UIPanelBattleControl Controls => BattleControlModule.Current!.m_ui!;
    static UIPanelRotateTip Tips => RotateTipModule.Current!.m_ui!;
    static CMasterPlayer Hero => CPlayerMgr.GetMaster()!;
    /// <summary>
    /// Null when no monster is alive, which the callers test with a pattern before they measure a
    /// distance.
    /// </summary>
    static CMonster? Nearest => CMonsterMgr.All().Where(monster => !monster.IsDie()).MinBy(monster => Hero.DistanceTo(monster));
    /// <summary>
    /// Two separate states have to agree: the panel's own switch and the global status of the
    /// automatic fight.
    /// </summary>
    static bool IsAutomatic => Controls.isAutoPlay && CGlobalCommonMgr.AutoFightStatus == AutoFightEnum.Open;
    static string Gold => Shown("TopBar", "gold/label");

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        FightGameLoading.LoadConfigByStaticFile();
        Const.IS_DOWNLOAD_FINISH = true;
        FightGameLoading.Start();
        yield return Wait.Until(static () => !ClientInit.IsLoading);
        SceneObject.Add<LuaManager>();
        MsgManager.Broadcast("system:loadingover");
        ZVUINew.RemoveReloadBackground();
        yield return Wait.Until(static () => LoginModel.IsFinishedLogin);
        // Sent before "sample:fight", so that the script knows of it when the battle is set up.
        // Lose counts on a team of one hero.
        if (_hasReloaded) MsgManager.BroadcastToLua("sample:alone", "");
        MsgManager.BroadcastToLua("sample:fight", "");
        if (!IsHeadless || IsLeftAlone) yield break;

        StartRoutine(Impatience.Run());
        if (_hasReloaded) yield return Lose();
        else
        {
            yield return Win();
            yield return GiveUp();
            // Has to be set before the reload, because the next run of Play chooses its path by
            // it.
            _hasReloaded = true;
            ZVUINew.Reload();
        }
    }

    /// <summary>
    /// Moves, shoots and casts by hand first, then leaves the rest to the automatic mode. It ends
    /// in the town with 400 gold and leaves triple speed and automatic on, which GiveUp relies on.
    /// </summary>
    IEnumerator Win()
    {
        yield return Begin(heroes: 5);
        var start = Hero.m_curPos;
        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.D));
        yield return Until(() => Hero.m_curPos.x - start.x > FixedMath.Create(3), "the key D moved the hero to the right");
        Input.Post(InputEvent.Keys(InputKind.KeyUp, Key.D));
        yield return Until(() => !Hero.m_beginMove, "the hero stopped with the key's release");

        var button = ScreenPoint(Part(Controls, "BtnShoot"));
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, button.X, button.Y));
        // More than two arrows have to be gone: with room for 10, the claim holds at 7 but not at
        // 8. The button stays down through the next Chase too, until the archer's portrait is
        // ready.
        yield return Chase(() => Hero.GetBulletNum() < Hero.GetBulletMax() - 2, "the held button shot arrows");
        yield return Chase(() => Controls.IconOf(Archer)!.IsReady, "the archer's portrait became ready");
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, button.X, button.Y));
        yield return Chase(() => Nearest is { } enemy && Hero.DistanceTo(enemy) < Range, "an enemy came in range");
        yield return Click(Controls.IconOf(Archer)!.Icon.Transform);
        yield return Until(() => Hero.GetEnergy() < Hero.GetEnergyMax(), "a tap on his portrait cast his ultimate");

        yield return RunByItself();
        yield return Until(() => Part("BattleResult", "frame/won") is { SceneObject.Active: true }, "the battle was won on automatic");
        Check(!Controls.IsShow() && !Tips.IsShow() && Clock.Scale == 1, "the panels closed for the result, which runs at normal speed");
        yield return Wait.Seconds(0.5);
        var claim = ScreenPoint(Part("BattleResult", "frame/won/btn_claim")!);
        // A drag by nothing is a tap. The second goes to the same point whatever the first has
        // done to the button, and must not pay the prize again: the gold has to read 400.
        yield return Drag(claim, Vector2.Zero);
        yield return Drag(claim, Vector2.Zero);
        yield return Until(() => Gold == "400" && Part("Again") != null, "the prize came, and the town is back");
    }

    /// <summary>
    /// Starts a second battle from the town, checks that the leave question pauses it, and stays
    /// once before giving up. The second question comes during the boss's warning, so CheckClean at
    /// the end shows that leaving clears the warning as well.
    /// </summary>
    IEnumerator GiveUp()
    {
        yield return Wait.Seconds(0.5);
        yield return Click("Again", "btn_again");
        yield return Begin(heroes: 5, asLeft: true);

        yield return AskToLeave();
        // Taken once the question is open. If the battle still ran, the frame index would move on
        // during the click, and if the click got through, it would switch automatic off.
        var frame = GameServerManager.Instance.Context.currentFrameIndex;
        yield return Click(Part(Controls, "AutoFightBtn"));
        Check(Controls.isAutoPlay && frame == GameServerManager.Instance.Context.currentFrameIndex,
            "the question pauses the battle and blocks its controls");
        yield return Click("BattleLeave", "frame/btn_stay");
        Check(!GameServerManager.Instance.IsPause() && Clock.Scale == 3, "the battle went on at the chosen speed");

        yield return Until(() => IsActive(Tips, "BossWarning"), "the boss's warning came");
        Check(IsActive(Controls, "SkillRoot"), "the portraits stay, since the fight goes on");
        yield return AskToLeave();
        Check(IsActive(Tips, "BossWarning"), "the warning still shows");
        yield return Click("BattleLeave", "frame/btn_give_up");
        yield return Until(() => Part("Again") != null && CMapMgr.Get() == null, "giving up led back to the town");
        CheckClean();
    }

    /// <summary>
    /// Plays with a single hero and no steering, so that the enemies win.
    /// </summary>
    IEnumerator Lose()
    {
        yield return Begin(heroes: 1);
        yield return ChooseTripleSpeed();
        yield return Until(() => IsActive(Tips, "OnHitWarning"), "a hit flashed the screen's rim");
        yield return Until(() => Controls.IconOf(Archer)?.DeadIcon.Active == true, "the archer fell");
        yield return Until(() => Part("BattleResult", "frame/lost") is { SceneObject.Active: true }, "the battle was lost");
        yield return Wait.Seconds(0.5);
        yield return Click("BattleResult", "frame/lost/btn_continue");
        yield return Until(() => Part("Again") != null, "the town is back");
        // Leaves time for a prize paid by mistake to arrive before the gold is compared.
        yield return Wait.Seconds(1.5);
        Check(Gold == "400", "only the one victory was paid");
        Sample.End();
    }

    /// <summary>
    /// Waits through the stages of a start in their order: loading picture, team walking in,
    /// controls. With asLeft it expects automatic and triple speed from the battle before;
    /// otherwise manual play at normal speed.
    /// </summary>
    IEnumerator Begin(int heroes, bool asLeft = false)
    {
        // The second battle finds everything loaded, and may begin before the click that starts it has ended.
        yield return Until(() => ZorvGame.Client.Inst()!.m_uiResInit!.IsShow() || (asLeft && Tips.IsShow()), "the loading picture showed");
        yield return Until(static () => Tips.IsShow() && !Controls.IsShow(), "the team began to walk in");
        CheckClean();
        yield return Until(static () => Controls.IsShow(), "the controls appeared");
        // A hero without a portrait gives null here, and null fails the pattern in the check
        // below.
        var icons = CPlayerMgr.All().Select(hero => Controls.IconOf(hero.GetHeroID())!).ToArray();
        Check(icons.Length == heroes && icons.All(icon => icon is { HP_Slider.Value: 1, Skill_Slider.Value: 0, DeadIcon.Active: false }),
            "each hero has a fresh portrait");
        if (asLeft) Check(IsAutomatic && Clock.Scale == 3, "the battle runs as the player has left the last one");
        else Check(!IsAutomatic && Clock.Scale == 1 && IsActive(Controls, "JoyStickMove"), "the first begins by hand, at normal speed");
    }

    /// <summary>
    /// Runs while a team walks in and after giving up, to find leftovers of an earlier battle. Two
    /// children of the map picture count as no markers.
    /// </summary>
    void CheckClean()
    {
        Check(!IsActive(Tips, "BossWarning") && !IsActive(Tips, "BossHPRoot") && !RotateTipModule.Current!.isBossCreate,
            "nothing is left of the last boss");
        Check(IsActive(Controls, "SkillRoot") && Part(Controls, "Map/Mask/MapImage").ChildCount == 2,
            "the portraits are back, and the mini-map has no markers");
    }

    /// <summary>Steers the hero with the keys until an enemy is in range, for as long as the claim doesn't hold.</summary>
    IEnumerator Chase(Func<bool> holds, string claim) => Until(() =>
    {
        // Asked once per poll, before steering. When it holds, Steer gets a zero way and lets go
        // of the keys, so the hero doesn't walk on after the Chase.
        var isDone = holds();
        Steer(!isDone && Nearest is { } enemy && Hero.DistanceTo(enemy) >= Range ? enemy.m_curPos - Hero.m_curPos : default);
        return isDone;
    }, claim);

    static void Steer(Vector2d way)
    {
        // A key should be down while its share of the way is over 16 / 4 = 4, and an event is
        // posted just when that differs from its present state. For a way of (10, -2), D goes
        // down, and S stays up because 2 isn't over 4. A zero way releases all four.
        foreach (var (key, share) in (ReadOnlySpan<(Key, long)>)[(Key.D, way.x), (Key.A, -way.x), (Key.W, way.y), (Key.S, -way.y)])
            if (share > FixedMath.Create(Range / 4) != Input.KeyHeld(key))
                Input.Post(InputEvent.Keys(Input.KeyHeld(key) ? InputKind.KeyUp : InputKind.KeyDown, key));
    }

    IEnumerator RunByItself()
    {
        yield return Click(Part(Controls, "ManualBtn"));
        Check(IsAutomatic, "one switch turned both kinds of automatic on");
        yield return ChooseTripleSpeed();
    }

    IEnumerator ChooseTripleSpeed()
    {
        yield return Click(Part(Controls, "AccelerateBtn"));
        yield return Click(Part(Controls, "AccelerateBtnGroup/AccelerateBtn3"));
        Check(Clock.Scale == 3, "the battle runs at triple speed");
    }

    IEnumerator AskToLeave()
    {
        // This button lies under "panel/static", out of Part's reach.
        yield return Click(Controls.Transform.Find("panel/static/LeaveBtn")!);
        yield return Until(() => Part("BattleLeave") != null, "the leave question opened");
        // Counted in real time, because the question pauses the battle.
        yield return Wait.RealSeconds(0.25);
    }

    /// <summary>Compares the bars with the logic, in every frame of a headless run.</summary>
    protected override void LateStep()
    {
        // Tips and CPlayerMgr are used only when both panels show; between battles there is
        // nothing to compare.
        if (!IsHeadless || IsLeftAlone || BattleControlModule.Current?.m_ui?.IsShow() != true || !Tips.IsShow()) return;
        foreach (var hero in CPlayerMgr.All())
        {
            var icon = Controls.IconOf(hero.GetHeroID())!;
            Check(icon.HP_Slider.Value == Bars.Share(hero.GetHP(), hero.GetMaxHP()), "a portrait shows its hero's health");
            // A dead hero's energy isn't compared, though his health still is.
            Check(hero.IsDie() || icon.Skill_Slider.Value == Bars.Share(hero.GetEnergy(), hero.GetEnergyMax()),
                "a portrait shows its hero's energy");
        }
        foreach (var monster in CMonsterMgr.All().Where(monster => !monster.IsDie()))
        {
            // A real boss has its bar in the tips panel, other monsters above their heads. A
            // missing link in that chain gives null, which fails the check.
            var bar = monster.IsRealBoss()
                ? Part(Tips, "BossHPRoot")
                : (monster.m_mtBase as CViewCreature)?.m_head?.GetHeadObjTran()?.Find("HP");
            Check(bar != null && Math.Abs(bar.Get<Slider>()!.Value - Bars.Share(monster.GetHP(), monster.GetMaxHP())) < 0.001f,
                "a bar shows its monster's health");
        }
    }

    static Transform Part(UIBase panel, string path) => panel.Require<Transform>(Dynamic + path);

    static bool IsActive(UIBase panel, string path) => Part(panel, path).SceneObject.Active;
}
