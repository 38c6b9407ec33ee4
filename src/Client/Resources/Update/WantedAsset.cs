namespace Client.Resources.Update;

/// <summary>A requested file, from its first request until it is recorded as saved. Main thread only.</summary>
sealed class WantedAsset(AssetInfo info)
{
    public AssetInfo Info { get; set; } = info;

    /// <summary>
    /// Its transfer has ended, and it is being saved or waits for its next attempt. Requests leave it alone meanwhile:
    /// a new transfer would write the temporary file that the save thread is reading.
    /// </summary>
    public bool IsHeld { get; set; }

    /// <summary>
    /// The start-up or a loader is waiting for the file. Other files are only prefetched, so the player isn't told when they fail.
    /// </summary>
    public bool IsAwaited { get; set; }

    /// <summary>
    /// Once the player has been told of failing downloads, the number of attempts at this file after which the message is repeated.
    /// </summary>
    public int NextTelling { get; set; }

    /// <summary>The number of the update's stage whose total size includes the file; 0 when none does.</summary>
    public int CountedIn { get; set; }

    /// <summary>The bytes that it added to that total.</summary>
    public int CountedSize { get; set; }
}
