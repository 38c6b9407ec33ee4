namespace Client.Script;

/// <summary>How often something ran and how long it took. Times are in ticks of 100 ns.</summary>
sealed class TimeInfo
{
    public long totalTime;

    /// <summary>When the pending measurement began; 0 if there is none.</summary>
    public long curTime;
    public int calls;

    /// <summary>The five longest durations, longest first.</summary>
    public readonly int[] topCostTimeList = new int[5];

    public void Add(long span)
    {
        totalTime += span;
        var cost = (int)span;
        for (var i = 0; i < topCostTimeList.Length; i++)
            if (topCostTimeList[i] < cost) (topCostTimeList[i], cost) = (cost, topCostTimeList[i]);
    }
}
