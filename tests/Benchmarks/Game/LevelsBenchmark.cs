/*
 * Runs crowded battles in two ways. Run passes Start and a counting callback to
 * BattleBenchmark.Measure, which calls Start for each round and the callback before each timed
 * step. RunSoak loads the test tables itself and plays seeded battles through Soak, then prints
 * how they ended.
 */
using Engine;
using Packer.Fight;
using Samples;
using ZorvGame;

namespace Benchmarks.Game;

/// <summary>Whole battles, with AI, skills and impacts.</summary>
static class LevelsBenchmark
{
    const int PracticeGround = 20, Monsters = 95, WarmUpSteps = 400, Health = 100_000_000;

    /// <summary>Raiders, slingers, brutes and drummers.</summary>
    static readonly int[] s_kinds = [2001, 2001, 2002, 2003, 2004];

    public static void Run()
    {
        var messages = 0;
        var steps = 0;
        BattleBenchmark.Measure($"5 heroes against {Monsters} monsters, all played by their AI", Start, () =>
        {
            steps++;
            // The callback comes before the step, so the coming frame is the current one plus 1.
            // Without an entry for that frame the step counts with no messages.
            if (PlainBattle.Logic.GetReplayFrames().TryGetValue(PlainBattle.Frame + 1, out var frame)) messages += frame.vkeys.Count;
        });
        Console.WriteLine($"  each step adds {(double)messages / steps:0.0} messages to the frame record");
    }

    /// <summary>Runs the tests' soak with as many seeds as the variable SOAK_SEEDS says.</summary>
    public static void RunSoak()
    {
        // Falls back to 300 seeds if the variable gives no number.
        var seeds = CellText.AsInt(Environment.GetEnvironmentVariable("SOAK_SEEDS")) ?? 300;
        Host.Start(new HostOptions());
        CsvMgr.DestroyInstance();
        CsvListResource.SetCsvList(CsvMgr.Instance.m_mapCSV);
        var files = Directory.GetFiles(Path.Combine(Folders.Content, "..", "tests", "Client.Tests", "Fight", "SampleTables"), "*.csv",
            SearchOption.AllDirectories);
        // Ordinal order makes the sequence of tables independent of the file system and the
        // culture.
        CsvListResource.OnLoadedLogic(TableContainer.Make(
            files.Order(StringComparer.Ordinal).Select(static path => new SourceFile(path, File.ReadAllText(path))),
            checkReferences: false));
        var battle = PlainBattle.Create();
        battle.Views.StaticData = PlainBattle.Grid("practice");
        var soak = new Soak(battle);
        soak.Run(seeds);
        Console.WriteLine($"Soak of {seeds} seeds: {soak.Won} battles won, {soak.Lost} lost, no rule broken");
        Host.Stop();
    }

    static void Start()
    {
        ((PlainPanels)BattleOutput.Panels).isAutoPlay = true;
        CGlobalCommonMgr.AutoFightStatus = AutoFightEnum.Open;
        PlainBattle.StartNow(PlainBattle.Request(PracticeGround, 1, 2, 3, 4, 5));
        var map = CMapMgr.Get()!;
        // The loop goes over a copy, because Leave takes monsters off the map meanwhile.
        foreach (var placed in CMonsterMgr.All().ToArray()) map.Leave(placed);

        // The practice ground has no start point, and the companions wait until the hero has reached one.
        CPlayerMgr.GetMaster()!.m_AiMaster!.SetForceMoveToPos(new Vector2d(64, 36), sprint: false);
        map.BeginShot();
        // Fills 5 rows of 19 monsters, 4 units apart. Monster 20 stands at (26 + 4, 70 + 4) = (30,
        // 74), and each entry of s_kinds is used 19 times.
        for (var i = 0; i < Monsters; i++)
            map.CreateMonster(s_kinds[i % s_kinds.Length], new Vector2d(26 + i % 19 * 4, 70 + i / 19 * 4), 180);
        foreach (var creature in CPlayerMgr.All().Concat<CCreature>(CMonsterMgr.All()))
        {
            // Heroes and monsters alike get this huge health, and the maximum is raised before the
            // current value.
            creature.SetPropNum(CreatureProp.CREATURE_PROPID_HPMAXCUR, Health);
            creature.SetHp(Health);
        }
        // These 400 steps are part of the start, so neither the timing nor the message count
        // includes them.
        for (var step = 0; step < WarmUpSteps; step++) PlainBattle.Logic.FixedUpdate();
    }
}
