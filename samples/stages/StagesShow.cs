using System.Collections;
using Engine;
using Engine.Devices;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays each stage and the expedition over many seeds, in each style of play. It measures who wins and how many of the hits can be seen,
/// and fails if a measure leaves its bounds. With a window, the plot shows the battles.
/// </summary>
sealed class StagesShow : BattleShow
{
    const int FramesPerPicture = 8;

    FreePicture[] _pictures = [];

    /// <summary>How many battles are played of each kind; the variable STAGE_SEEDS asks for another number.</summary>
    public static int Seeds { get; set; } = int.TryParse(Environment.GetEnvironmentVariable("STAGE_SEEDS"), out var seeds)
        ? seeds
        : 100;

    [Setting] public Text Title { get; set; } = null!;

    protected override void Play() => StartRoutine(Check());

    protected override void ReadKeys() { }

    protected override IEnumerator Check()
    {
        SetUpCamera();
        News.Tell($"{"won of " + Seeds,-16}{"idle",6}{"auto",6}{"simple",8}{"person",8}   hits seen on auto (idle), of 100");
        foreach (var stage in StagePlan.All) yield return Measure(stage);
    }

    /// <summary>The game's own rig, with the settings of the game's own host.</summary>
    void SetUpCamera()
    {
        var host = BuiltIn.Load<SceneObject>("fight/FightGame")!.Get<ZorvGame.Client>()!;
        ZorvGame.Client.Inst()!.TopDownCameraConfig = host.TopDownCameraConfig;
        CameraMgr.CreateInstance(isUpdate: false).Init();
        CameraMgr.Instance.SetViewType(ECameraViewType.eTopDown);
        FreePicture.AddTemplates();
        _pictures = [new(1334, 750), new(1024, 768), new(2400, 1080)];
    }

    IEnumerator Measure(StagePlan stage)
    {
        StageTally[] tallies = [.. Enum.GetValues<PlayStyle>().Select(style => new StageTally(stage, style, _pictures))];
        foreach (var tally in tallies)
        {
            for (var seed = 1; seed <= Seeds; seed++)
            {
                Title.Content = $"{stage.Name}, {tally.Style}, {seed}";
                yield return PlayOut(tally, seed);
            }
        }

        string[] faults = [.. tallies.SelectMany(static tally => tally.Faults(Seeds))];
        var idle = tallies[(int)PlayStyle.Idle];
        var automatic = tallies[(int)PlayStyle.Automatic];
        var byHand = $"{tallies[(int)PlayStyle.Simple].Wins,8}{tallies[(int)PlayStyle.Person].Wins,8}";
        var line = $"{stage.Name,-16}{idle.Wins,6}{automatic.Wins,6}{byHand}   {automatic.LeastSeen} ({idle.LeastSeen})";
        Claim(faults.Length == 0, string.Join("\n    ", faults.Prepend(line)));
    }

    IEnumerator PlayOut(StageTally tally, int seed)
    {
        var trial = new StageTrial(Battle, _pictures, tally.Stage, tally.Style, seed);
        while (!trial.IsOver)
        {
            trial.Step();
            if (Host.Window is NoWindow || PlainBattle.Frame % FramesPerPicture > 0) continue;
            Clock.Scale = 0;            // only the trial steps the battle
            yield return null;
        }
        tally.Add(trial);
        PlainBattle.Logic.Stop();
        CMapMgr.Destroy();
        Clock.Scale = 0;
        yield return null;
    }
}
