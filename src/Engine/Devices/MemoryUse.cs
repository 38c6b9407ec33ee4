namespace Engine.Devices;

/// <summary>The memory figures of the process, in bytes. Reading them is too slow for every frame.</summary>
public static class MemoryUse
{
    public static long Resident => Environment.WorkingSet;

    public static long HeapInUse => GC.GetTotalMemory(forceFullCollection: false);

    // The rest are the managed heap's figures as of the last collection.

    public static long HeapSize => GC.GetGCMemoryInfo().HeapSizeBytes;

    /// <summary>The heap without its gaps.</summary>
    public static long Allocated => HeapSize - GC.GetGCMemoryInfo().FragmentedBytes;

    /// <summary>What the collector has taken from the system.</summary>
    public static long Reserved => GC.GetGCMemoryInfo().TotalCommittedBytes;
}
