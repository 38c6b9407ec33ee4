namespace Client.Resources.Update;

/// <summary>
/// A requested file, from its first request until it is recorded as saved. It answers three questions, and none depends on another:
/// may a request start a transfer now (IsHeld), is the player told that it fails (MustTell), and whose progress it is part of (Share).
/// Main thread only.
/// </summary>
sealed class WantedAsset(AssetInfo info)
{
    /// <summary>After this many failed attempts, one of them on the backup server, the player is told.</summary>
    const int AttemptsUntilTold = AssetUpdateManager.AttemptsOnMainServer + 2;

    /// <summary>
    /// The player is told again when the failed attempts have grown by this factor: after half a minute, three minutes, and so on.
    /// </summary>
    const int ReminderFactor = 6;

    int _tellsAt = AttemptsUntilTold;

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

    /// <summary>The stage whose total size includes the file, and the bytes that it added there; null if it counts in none.</summary>
    public (UpdateStage Stage, long Size)? Share { get; set; }

    /// <summary>The player was told of this file's failures, and not yet that it has arrived.</summary>
    public bool IsTold { get; set; }

    public bool MustTell(int failedAttempts) => IsAwaited && failedAttempts >= _tellsAt;

    /// <summary>The player has been told of failing downloads, this one among them: puts its own message off.</summary>
    public void PutOffTelling(int failedAttempts) => _tellsAt = Math.Max(_tellsAt, failedAttempts * ReminderFactor);
}
