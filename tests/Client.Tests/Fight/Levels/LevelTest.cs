using Client.Tests.Fight.Simulation;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Levels;

/// <summary>A battle on a map whose level the test writes itself. Its start point lies 4 units ahead of the hero.</summary>
public abstract class LevelTest : BattleTest
{
    protected const int OwnLevel = 30;
    protected const int Biter = 11, Boss = 18;

    protected LevelTest() => FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.GameOver, won => Endings.Add((bool)won!));

    protected List<bool> Endings { get; } = [];

    private protected static GameShotMgr Shots => GameShotMgr.Instance;

    /// <summary>Each argument holds rows without their stage, separated by blanks. Spawners stand at (64, 90).</summary>
    protected static void WriteLevel(string shots = "1,100", string events = "", string spawners = "", string operations = "") => AddRows(
        ("CsvGameShotCfg", Rows("StageId,WaveId,CompleteContionalId,CompleteArg,StartEvents,EndEvents", "30,", shots)),
        ("CsvGameEventCfg", Rows("StageId,Id,GameEventType,EventParas", "30,", events)),
        ("CsvMonsterSpawnerCfg",
            Rows("StageId,RefreshPos,Id,MonsterId,MonsterNumber,SpawnDelay,SpawnInterval,IsSingle,SpawnType", "30,32;0;45,", spawners)),
        ("CsvPlayerAIOperationCfg", Rows("StageId,PlayerId,ListenEventId,IsQueue,OperationType,Para1,Para2,Para3", "30,1,", operations)));

    /// <summary>Steps until a condition holds, and answers how many steps that took.</summary>
    protected static int StepUntil(Func<bool> holds, int limit = 500)
    {
        var steps = 0;
        for (; !holds(); steps++)
        {
            Assert.True(steps < limit, $"Still waiting after {limit} steps");
            Steps();
        }
        return steps;
    }

    /// <summary>Lets the hero walk to the start point, which begins the fight.</summary>
    protected void Enter(params int[] heroIds)
    {
        Start(OwnLevel, heroIds);
        StepUntil(() => Battle.Panels.IsFighting);
    }

    static string Rows(string header, string start, string rows) =>
        string.Join('\n', rows.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(row => start + row).Prepend(header));
}
