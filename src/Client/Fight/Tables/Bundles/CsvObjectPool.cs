using Client.Resources.Pools;

namespace ZorvGame;

/// <summary>A report of pool statistics. It is only saved: loading it reads nothing.</summary>
sealed class CsvObjectPool() : HeadedTable<ObjectPoolData, ResStatisticData>("_")
{
    public enum eCsvObjectPool { poolName, resName, addTime, removeTime }

    public Dictionary<string, ObjectPoolData> allPoolDataDic { get; } = [];

    protected override IEnumerable<(ObjectPoolData, IEnumerable<ResStatisticData>)> RecordsToSave =>
        allPoolDataDic.Values.Select(pool => (pool, pool.resStatisticList.Values.AsEnumerable()));

    public static CsvObjectPool CreateCSV() => new();

    /// <summary>Does nothing: pools keep no statistics of their own, so the caller fills allPoolDataDic.</summary>
    public void AddData(ObjectPoolPro pool) { }

    public override void Clear()
    {
        base.Clear();
        allPoolDataDic.Clear();
    }

    protected override void AddChild(ObjectPoolData head, ResStatisticData child) { }

    protected override void Store(ObjectPoolData head) { }
}
