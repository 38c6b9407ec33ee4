namespace Client.Diagnostics.Statistics;

/// <summary>
/// Counts frames that take at least twice as long as the three before them: each by itself (the "_UWA" counts), and as the worst one in
/// each run of ten steps. Times are in milliseconds.
/// </summary>
sealed class Spike_Stator
{
    const int maxSpikeFrameRange = 10;
    const float Spkie_SmallSpkieMulti = 2, Spkie_SmallSpkieThreshold = 83.3f, Spkie_LargeSpkieThreshold = 150;

    enum Spike { None, Small, Large }

    public int spikeSmallCount, spikeLargeCount, spikeSmallCount_UWA, spikeLargeCount_UWA;

    readonly float[] recentFrameList_UWA = new float[3];
    int Spike_StatisticCount_UWA, curSpkieFrameCount;
    Spike curSpkieType;

    public void StatisticSpikeUWA(float milliseconds)
    {
        var recent = recentFrameList_UWA;
        if (Spike_StatisticCount_UWA == 0) Array.Fill(recent, milliseconds);
        else
        {
            if (milliseconds >= Spkie_SmallSpkieThreshold
                && milliseconds / ((recent[0] + recent[1] + recent[2]) / 3) >= Spkie_SmallSpkieMulti)
            {
                var isLarge = milliseconds >= Spkie_LargeSpkieThreshold;
                if (isLarge) spikeLargeCount_UWA++;
                else spikeSmallCount_UWA++;
                Step(isLarge ? Spike.Large : Spike.Small);
            }
            Step(Spike.None);
            recent[Spike_StatisticCount_UWA % recent.Length] = milliseconds;
        }
        Spike_StatisticCount_UWA++;
    }

    /// <summary>The run of ten that is under way goes on.</summary>
    public void Reset()
    {
        spikeSmallCount = 0;
        spikeLargeCount = 0;
        spikeSmallCount_UWA = 0;
        spikeLargeCount_UWA = 0;
        Spike_StatisticCount_UWA = 0;
    }

    void Step(Spike spike)
    {
        if (spike > curSpkieType) curSpkieType = spike;
        if (++curSpkieFrameCount < maxSpikeFrameRange) return;
        if (curSpkieType == Spike.Small) spikeSmallCount++;
        if (curSpkieType == Spike.Large) spikeLargeCount++;
        curSpkieFrameCount = 0;
        curSpkieType = Spike.None;
    }
}
