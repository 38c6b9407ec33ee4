namespace ZorvGame;

/// <summary>How often a resource was added to a pool and removed from it.</summary>
sealed class ResStatisticData
{
    [Column((int)CsvObjectPool.eCsvObjectPool.resName)] public string resName = "";
    [Column((int)CsvObjectPool.eCsvObjectPool.addTime)] public int addTime;
    [Column((int)CsvObjectPool.eCsvObjectPool.removeTime)] public int removeTime;
}
