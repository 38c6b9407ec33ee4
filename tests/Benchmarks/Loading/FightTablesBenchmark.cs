/*
 * Generates four CSV tables of made-up rows, packs them into one container and measures two things
 * with it. The first is loading the container into CsvMgr, against merely splitting the same bytes
 * as text. The second is finding impact rows through CsvMgr, against two nested dictionaries
 * filled from the same rows. The lookups need the loaded container, since both sides take their
 * rows from CsvMgr.
 */
using System.Text;
using Benchmarks.Measuring;
using Packer.Fight;
using ZorvGame;

namespace Benchmarks.Loading;

/// <summary>The battle tables at the size of a full game: 20,000 resources, and 3,000 each of skills, impacts and steps.</summary>
static class FightTablesBenchmark
{
    const int Rows = 3000;

    public static void Run()
    {
        // Row ids start at 1. In the step table, id 7 gives skill 7 / 3 = 2 and step 7 % 3 + 1 =
        // 2.
        var container = TableContainer.Make(
        [
            Table("CsvRes2AB", "assetName,AssetType,ABId", 20_000, id => $"fightgame/effects/fx_hero_{id}_hit,1,{id / 8}"),
            Table("CsvSkillCfg",
                "Id,Icon,ShowId,MaxLevel,Faint,Type,CdId,ClickType,TargetingLogic,ActionTime,MaxRange,"
                    + "Radius,DelayTime,SkillLv,GainEnergyNum,IsSkill",
                Rows,
                id => $"{id},{id % 200},{id},3,1,3,{id},2,3,896,12,2.5,384,{id * 10}|{id * 10 + 1}|{id * 10 + 2},50,1"),
            Table("CsvStdImpactCfg",
                "Id,LogicId,IsCont,KindId,EffectId,EffectBind,ContinuanceTime,Interval,SkillLvValue,ParamValue1,ParamValue2", Rows,
                id => $"{id},{id % 150},1,{id},{id % 900},3,3000|4000,1024,10|20|30,{id},5|6"),
            Table("CsvSkillShowStepCfg", "skillID,step,animId,effectId,bindPoint,startTime,endTime,flySpeed,angle", Rows,
                id => $"{id / 3},{id % 3 + 1},attack,{id % 900},5,256,640,30,0_15_0"),
        ], checkReferences: false);
        Ratio.Print("load the container, against splitting its texts by lines and commas", () => Load(container), () => Split(container));

        Load(container);
        var impacts = CsvMgr.Instance.GetCsv<CsvStdImpactCfg>(eAllCSV.eAC_CsvStdImpactCfg).m_skillBuffCSV.ToDictionary(row => row.Id);
        // Each table id leads to the same impact rows, so the outer dictionary has as many keys as
        // CsvMgr has tables without copying their rows.
        var tables = CsvMgr.Instance.m_mapCSV.Keys.ToDictionary(id => id, _ => impacts);
        Ratio.Print("GetCsv and GetImpactInfo, against two dictionary lookups", () => LookUp(), () => LookUp(tables));
    }

    static SourceFile Table(string name, string columns, int rows, Func<int, string> row) =>
        new(name + ".csv", columns + "\n" + string.Join('\n', Enumerable.Range(1, rows).Select(row)));

    /// <summary>
    /// Drops the manager that the previous round filled, so that each round loads into
    /// CsvMgr.Instance afresh.
    /// </summary>
    static bool Load(byte[] container)
    {
        CsvMgr.DestroyInstance();
        return CsvListResource.ReadInto(CsvMgr.Instance, container);
    }

    /// <summary>
    /// Decodes the whole container as UTF-8 and converts no field to a number, which makes it a low
    /// bar for the loader.
    /// </summary>
    static string[][] Split(byte[] container) => Array.ConvertAll(Encoding.UTF8.GetString(container).Split('\n'), line => line.Split(','));

    static long LookUp()
    {
        long sum = 0;
        // Makes 300,000 lookups. i % Rows + 1 runs through 1 to 3000, exactly the ids generated,
        // so no lookup misses. Summing LogicId makes use of each row found.
        for (var i = 0; i < 100 * Rows; i++)
            sum += CsvMgr.Instance.GetCsv<CsvStdImpactCfg>(eAllCSV.eAC_CsvStdImpactCfg).GetImpactInfo(i % Rows + 1)!.LogicId;
        return sum;
    }

    static long LookUp(Dictionary<int, Dictionary<int, CImpactBuffCsvInfo>> tables)
    {
        long sum = 0;
        for (var i = 0; i < 100 * Rows; i++) sum += tables[(int)eAllCSV.eAC_CsvStdImpactCfg][i % Rows + 1].LogicId;
        return sum;
    }
}
