using Engine;
using Packer.Fight;
using Samples;
using Testing;
using ZorvGame;

namespace Client.Tests.Fight.Simulation;

/// <summary>
/// A battle on the test tables, with plain views and panels. The field is free from 16 to 112; the controlled hero starts at
/// (64, 32) and looks toward +y. Heroes and the dummy walk 10 units a second, which is 0.64 a frame.
/// </summary>
public abstract class BattleTest : Headless
{
    protected const int EmptyField = 20, CartField = 21;
    protected const int Dummy = 1, Cart = 2;

    static readonly string s_folder = Path.Combine(Folders.Content, "..", "tests", "Client.Tests", "Fight", "SampleTables");

    // Packed before the fixture starts the program, so that a mistake in these tables fails no other tests.
    static readonly SourceFile[] s_sources = [.. Directory.GetFiles(s_folder, "*.csv", SearchOption.AllDirectories)
        .Order(StringComparer.Ordinal)
        .Select(path => new SourceFile(path, File.ReadAllText(path)))];
    static readonly Lazy<byte[]> s_packed = new(() => TableContainer.Make(s_sources, checkReferences: false));
    readonly byte[] _tables = s_packed.Value;

    static readonly byte[] s_field = CStaticBlock.FromText(string.Join('\n', Enumerable.Range(0, 128).Select(
        line => line is >= 16 and < 112 ? new string('.', 96).PadLeft(112, '#').PadRight(128, '#') : new string('#', 128))));

    protected BattleTest()
    {
        FightTables.Fill(_tables);
        Battle = PlainBattle.Create();
        Battle.Views.StaticData = s_field;
    }

    private protected PlainBattle Battle { get; }
    private protected static GameServerManager Logic => GameServerManager.Instance;
    private protected static CMap Map => CMapMgr.Get()!;

    /// <summary>The controlled hero.</summary>
    private protected static CMasterPlayer Hero => CPlayerMgr.GetMaster()!;

    /// <summary>Loads the test tables with more rows, each given as a table's class and a source text. Call it before the start.</summary>
    protected static void AddRows(params (string Table, string Source)[] rows) =>
        FightTables.Fill(TableContainer.Make([.. s_sources, .. rows.Select(row => new SourceFile(row.Table + ".csv", row.Source))],
            checkReferences: false));

    /// <summary>Starts a battle at once; without heroes, with hero 1 alone.</summary>
    protected static void Start(int mapId = EmptyField, params int[] heroIds) =>
        Start(PlainBattle.Request(mapId, heroIds is [] ? [1] : heroIds));

    private protected static void Start(StartGamePara request) => PlainBattle.StartNow(request);

    /// <summary>Runs fixed steps of the battle logic alone, without the engine's frame.</summary>
    protected static void Steps(int count = 1)
    {
        for (var i = 0; i < count; i++) Logic.FixedUpdate();
    }

    private protected static CMonster Spawn(int monsterId, float x, float y, int dir = 0, float length = 0, float width = 0) =>
        Map.CreateMonster(monsterId, new Vector2d(x, y), dir, length: length, width: width)!;

    /// <summary>From now on, collects the floating texts of all creatures, such as "ENEMY_ONHIT -30".</summary>
    protected List<string> FloatingTexts()
    {
        List<string> texts = [];
        Battle.Views.Listener += (_, cmd) =>
        {
            if (cmd is CmdFspUIHead { type: HeadCommand.FloatingText } head) texts.Add($"{head.hudType} {head.hudText}");
        };
        return texts;
    }
}
