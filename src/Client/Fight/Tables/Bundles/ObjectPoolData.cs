namespace ZorvGame;

sealed class ObjectPoolData
{
    public string poolName = "";
    public Dictionary<string, ResStatisticData> resStatisticList = [];

    [Column((int)CsvObjectPool.eCsvObjectPool.poolName, Name = nameof(poolName), IsRead = false)]
    string Caption => $"{poolName} 数量:{resStatisticList.Count}";
}
