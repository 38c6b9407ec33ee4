using System.Diagnostics;
using Engine.Frames;

namespace Engine.Content;

/// <summary>The frame's step that finishes the requests whose files have been decoded. Main thread only.</summary>
static class AssetLoader
{
    /// <summary>No further step begins after this time, so that loading takes no more than about 4 ms of a frame.</summary>
    static readonly TimeSpan s_budget = TimeSpan.FromMilliseconds(2);

    static readonly List<AssetRequest> s_requests = [];

    public static void Add(AssetRequest request) => s_requests.Add(request);

    /// <summary>
    /// A manual clock stands still during a frame. All requests then end in the next one, so that headless runs repeat exactly.
    /// </summary>
    public static void Run()
    {
        if (s_requests.Count == 0) return;
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < s_requests.Count; i++)
        {
            var request = s_requests[i];
            if (Clock.IsManual) request.WaitUntilDecoded();
            if (!request.IsDecoded) continue;
            while (!request.IsDone)
            {
                request.Step();
                if (!Clock.IsManual && !request.IsDone && Stopwatch.GetElapsedTime(start) > s_budget) return;
            }
            s_requests.RemoveAt(i--);
        }
    }

    public static void Clear()
    {
        foreach (var request in s_requests) request.WaitUntilDecoded();
        s_requests.Clear();
    }
}
