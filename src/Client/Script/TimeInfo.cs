namespace Client.Script;

/// How often something ran and how long it took. Times are in ticks of 100 ns.
sealed class TimeInfo
{
    public long totalTime;

    /// When the pending measurement began; 0 if there is none.
    public long curTime;
    public int calls;

    /// The longest first.
    public readonly int[] topCostTimeList = new int[5];

    public void Add(long span)
    {
        totalTime += span;
        var cost = (int)span;
        for (var i = 0; i < topCostTimeList.Length; i++)
            if (topCostTimeList[i] < cost) (topCostTimeList[i], cost) = (cost, topCostTimeList[i]);
    }
}
