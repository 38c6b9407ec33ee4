using System.Collections;
using Engine;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// The base of scenes that plot a battle on the sample game's tables. With a window, W, A, S and D steer the controlled hero and
/// P pauses; without one, the scene checks itself and ends the program.
/// </summary>
abstract class BattleShow : Behaviour
{
    Vector2d _steering;
    bool _hasFailed;

    [Setting] public BattlePlot Plot { get; set; } = null!;
    [Setting] public Text Status { get; set; } = null!;
    [Setting] public NewsText News { get; set; } = null!;

    protected PlainBattle Battle { get; private set; } = null!;

    /// <summary>A line of the scene's own above the frame number, with its line break.</summary>
    protected virtual string Situation => "";

    protected override void FirstStep()
    {
        if (!LoadTables())
        {
            Host.Quit(1);
            return;
        }
        Battle = PlainBattle.Create();
        Battle.Views.Listener = Plot.Require<RisingNumbers>().Hear;
        if (Host.Window is NoWindow) StartRoutine(CheckAndQuit());
        else Play();
    }

    protected override void Step()
    {
        if (Host.Window is NoWindow || !PlainBattle.Logic.m_isRunning) return;
        var isPaused = PlainBattle.Logic.IsPause();
        if (Input.KeyDown(Key.P)) PlainBattle.Logic.PauseOrResume(!isPaused, isForce: true);
        if (!isPaused && !Battle.Panels.isAutoPlay && CPlayerMgr.GetMaster() is { } hero) Steer(hero);
        if (!isPaused) ReadKeys();
        Status.Content = $"{Situation}Frame {PlainBattle.Frame}{(isPaused ? ", paused" : "")}\nHash {StateHash.Now():x16}";
    }

    /// <summary>Starts the battle that a person steers.</summary>
    protected abstract void Play();

    /// <summary>The scene's own keys; called every frame while the battle runs.</summary>
    protected abstract void ReadKeys();

    /// <summary>What the scene does without a window.</summary>
    protected abstract IEnumerator Check();

    /// <summary>Tells a claim; one that doesn't hold makes the program end with 1.</summary>
    protected void Claim(bool holds, string claim)
    {
        News.Tell(holds ? claim : "FAILED: " + claim);
        _hasFailed |= !holds;
    }

    static bool LoadTables()
    {
        try
        {
            return PlainBattle.LoadSampleTables();
        }
        catch (FormatException mistakes)
        {
            Log.Error("battle", $"The battle tables have mistakes:\n{mistakes.Message}");
            return false;
        }
    }

    static int Axis(Key less, Key more) => (Input.KeyHeld(more) ? 1 : 0) - (Input.KeyHeld(less) ? 1 : 0);

    IEnumerator CheckAndQuit()
    {
        yield return Check();
        Sample.End(_hasFailed);
    }

    /// <summary>Sends an order when the keys change, and again when a cast or a hit has stopped the hero.</summary>
    void Steer(CPlayer hero)
    {
        var wanted = CAlgoFP.CalcDir(new Vector2d(Axis(Key.A, Key.D), Axis(Key.S, Key.W)));
        if (hero.IsLimitMove() || (wanted == _steering && !Battle.Panels.IsFirstJoyStick)) return;
        var wasSteering = _steering != Vector2d.zero;
        _steering = wanted;
        Battle.Panels.IsFirstJoyStick = false;
        if (wanted != Vector2d.zero)
        {
            hero.SendRotationMessage(wanted, isDirect: true);
            hero.SendMoveMessage(wanted);
        }
        else if (wasSteering)
        {
            hero.SendStopMoveMessage();
        }
    }
}
