/*
 * Averages the frame rate in Step over intervals of 0.2 s and prepares there the texts that OnGui
 * draws; an interval begun before the panel closes goes on when it reopens.
 */
using System.Globalization;
using Engine.Devices;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Immediate;

namespace Client.Diagnostics.Overlays;

/// <summary>Shows the frame rate and the heap's figures while a script has set OpenProfile.</summary>
sealed class ProfilerPanel : Behaviour
{
    const float updateInterval = 0.2f;          // unscaled seconds, because a battle may stop the scaled time

    string memory = "", framerate = "";
    double accum, timeleft = updateInterval;
    int frames;

    public static bool OpenProfile { get; set; }

    protected override void Step()
    {
        if (!OpenProfile || Clock.UnscaledDelta <= 0) return;
        timeleft -= Clock.UnscaledDelta;
        // Each frame adds its own rate, so the result is a mean of rates: frames of 0.05 s and 0.2
        // s give (20 + 5) / 2 = 12.5, not 2 / 0.25 = 8. A delta of 0 has no rate, hence the check
        // above.
        accum += 1 / Clock.UnscaledDelta;
        frames++;
        if (timeleft <= 0)
        {
            framerate = ((float)(accum / frames)).ToString(CultureInfo.InvariantCulture);
            accum = 0;
            frames = 0;
            timeleft = updateInterval;
        }
        // As a float, it keeps the fractions in the divisions below.
        const float MB = 1 << 20;
        var allocated = MemoryUse.Allocated;
        var reserved = MemoryUse.Reserved;
        memory = string.Format(CultureInfo.InvariantCulture,
            "TotalAllocatedMemory:{0}MB\nTotalReservedMemory:{1}MB\nTotalUnusedReservedMemory:{2}MB\n"
                + "MonoHeapSize:{3}MB\nMonoUsedSize:{4}MB",
            allocated / MB, reserved / MB, (reserved - allocated) / MB, MemoryUse.HeapSize / MB, MemoryUse.HeapInUse / MB);
    }

    protected override void OnGui()
    {
        if (!OpenProfile) return;
        Gui.StackedLabel("fps:" + framerate);
        Gui.StackedLabel(memory);
    }
}
