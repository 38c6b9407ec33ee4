namespace Client.Diagnostics.Statistics;

/// <summary>Samples the frames of one report window at one target frame rate. Times are in seconds.</summary>
sealed class Performance_Stator(int targetFrameRate)
{
    const int MAX_FRAMERATE_COUNT = 100;

    public readonly int TargetFrameRate = targetFrameRate;
    public readonly Spike_Stator spike_stator = new();
    public float duration, bgTime;

    readonly int[] allFrameRate = new int[MAX_FRAMERATE_COUNT];         // a histogram, by whole frames per second
    int FPS_FrameCount;

    public float averageFPS => FPS_FrameCount == 0 ? -1 : FPS_FrameCount / duration;

    public float Variance
    {
        get
        {
            if (FPS_FrameCount == 0) return 0;
            var mean = allFrameRate.Select(static (count, rate) => (double)count * rate).Sum() / FPS_FrameCount;
            return (float)(allFrameRate.Select((count, rate) => count * (mean - rate) * (mean - rate)).Sum() / FPS_FrameCount);
        }
    }

    public void Add(float deltaTime)
    {
        FPS_FrameCount++;
        allFrameRate[Math.Min((int)(1 / deltaTime), MAX_FRAMERATE_COUNT - 1)]++;
        spike_stator.StatisticSpikeUWA(deltaTime * 1000);
        duration += deltaTime;
    }

    public void Reset()
    {
        FPS_FrameCount = 0;
        duration = 0;
        bgTime = 0;
        Array.Clear(allFrameRate);
        spike_stator.Reset();
    }
}
