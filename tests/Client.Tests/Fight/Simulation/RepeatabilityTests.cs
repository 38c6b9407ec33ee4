using System.Text.RegularExpressions;
using Engine;
using Engine.Frames;
using Samples;
using Xunit;
using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Client.Tests.Fight.Simulation;

public sealed partial class RepeatabilityTests : BattleTest
{
    const int LastFrame = 120, PauseFrame = 30;
    const int StraightBullet = 1000012, Channel = 1000013, ChasingBullet = 1301, CureAndShield = 1302, ThrownBullet = 1401, Curves = 1402;

    /// <summary>Changes only when a rule of the battle, the test tables or what the hash covers changes.</summary>
    const ulong LastHash = 15786545062223704945;

    [Fact]
    public void A_battle_is_the_same_however_it_is_played()
    {
        var expected = Play(framesPerSecond: 60);
        Assert.Equal(LastHash, expected[^1]);

        // Each of these also follows another battle, which it must not notice.
        Assert.Equal(expected, Play(framesPerSecond: 20));
        Assert.Equal(expected, Play(framesPerSecond: 144));
        Assert.Equal(expected, Play(framesPerSecond: 20, speed: 2));
        Assert.Equal(expected, Play(framesPerSecond: 20, speed: 4, pauses: true));
        Assert.Equal(expected, Play(framesPerSecond: 60, loadFrames: 37));
        Assert.NotEqual(expected[^1], Play(framesPerSecond: 20, seed: 2)[^1]);
    }

    [Fact]
    public void Both_generators_give_the_same_numbers_everywhere()
    {
        Start();
        Assert.Equal([248, 110, 467, 771, 657], Enumerable.Range(0, 5).Select(_ => Logic.GetRand(0, 1000, 0)));
        Assert.Equal(0, Logic.GetRand(0, -1, 0));
        var second = new FSPRandom();
        Assert.Equal((37 * 3.0518509e-05f, 2531011), (second.Rnd(), second.Seed));
    }

    [Theory]
    [InlineData("Simulation")]
    [InlineData("Combat")]
    public void The_logic_names_no_clock_and_no_function_that_differs_between_machines(string folder)
    {
        var files = Directory.GetFiles(Path.Combine(Folders.Content, "..", "src", "Client", "Fight", folder), "*.cs",
            SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        Assert.Empty(files.SelectMany(file =>
            Unrepeatable().Matches(File.ReadAllText(file)).Select(match => $"{Path.GetFileName(file)}: {match.Value}")));
    }

    [GeneratedRegex(@"\bClock\.(?!Scale|FixedDelta)\w+|DateTime\w*\.(Utc)?Now|Stopwatch|TickCount|CTimeEventMgr"
        + @"|TimerManager|new Random\(\)|fspRandom: false"
        + @"|\b(MathF?|float|double)\.(Sin|Cos|Tan|Asin|Acos|Atan|Pow|Exp|Log|Cbrt|FusedMultiplyAdd)\w*"
        + @"|\b(CAlgo|MathEx|Quaternion|Matrix4x4)\.\w+"
        + @"|\bVector[23]\.(Normalize|Distance|Dot|Cross|Lerp|Transform)\w*|\.Length(Squared)?\(\)|FastDictionary|ConcurrentDictionary")]
    private static partial Regex Unrepeatable();

    /// <summary>The calls from outside, each after a fixed logic frame.</summary>
    static void Script(int frame)
    {
        switch (frame)
        {
            case 1:
                Hero.SendMoveMessage(Vector2d.up);
                CMonsterMgr.Get(2)!.MoveTo(new Vector2d(60, 40));
                CFrameTimeMgr.Instance.RegisterEvent(6400, SpawnSomewhere);
                break;
            case 20:
                CMonsterMgr.SetSelectMonster(3);
                CMonsterMgr.Get(3)!.SetPropNum(CREATURE_PROPID_COUNTER_INJURY, 2000);
                Hero.AddPropPercenet(CREATURE_PROPID_MOVESPEEDLEVEL, 300);
                break;
            case 40 or 41 or 42:
                CMonsterMgr.Get(3)!.OnDamage(400, Hero);
                break;
            case 50 or 90:
                Hero.PlayerUseSkill(frame == 50 ? ChasingBullet : Curves, Hero.GetTarget(ChasingBullet, 60));
                CPlayerMgr.Get(2)!.PlayerUseSkill(ThrownBullet, CMonsterMgr.Get(2));
                CPlayerMgr.Get(3)!.PlayerUseSkill(frame == 50 ? CureAndShield : Channel);
                CMonsterMgr.Get(2)!.SendSkill(StraightBullet, Hero.m_curPos,
                    CAlgoFP.CalcDir(Hero.m_curPos, CMonsterMgr.Get(2)!.m_curPos), Hero);
                break;
            case 70:
                Hero.SendRotationMessage(Vector2d.CreateRotation(30), isDirect: true, isTurn: true);
                Hero.SendMoveMessage(Vector2d.FromHeading(Logic.Context.random.Range(200, 340)));
                CMonsterMgr.SetCurWaveId(2);
                SpawnSomewhere();
                break;
        }
    }

    static void SpawnSomewhere()
    {
        var pos = new Vector2d(64, 64);
        Assert.True(Map.findRandomPos(ref pos, 20));
        Map.CreateMonster(Dummy, pos, 0)!.MoveTo(Hero.m_curPos);
    }

    List<ulong> Play(int framesPerSecond, double speed = 1, bool pauses = false, int loadFrames = 0, int seed = 1)
    {
        List<ulong> hashes = [];
        Logic.Stop();
        Battle.Views.LoadFrames = loadFrames;
        Battle.AfterFrame = frame =>
        {
            if (frame > LastFrame) return;
            hashes.Add(StateHash.Now());
            Script(frame);
            if (pauses && frame == PauseFrame) Logic.PauseOrResume(true, isForce: true);
        };
        var request = PlainBattle.Request(CartField, 1, 2, 3);
        request.seed = seed;
        PlainBattle.Start(request);
        Clock.Scale = speed;
        for (var left = 5000; hashes.Count < LastFrame; left--)
        {
            Assert.True(left > 0, $"The battle is stuck after frame {hashes.Count}");
            Frame(1.0 / framesPerSecond);
            if (!Logic.IsPause()) continue;
            Frames(50);
            Assert.Equal(PauseFrame, hashes.Count);
            Logic.PauseOrResume(false, isForce: true);
        }
        return hashes;
    }
}
