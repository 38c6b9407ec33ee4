namespace ZorvGame;

/// <summary>Asks for the nearest enemy of an object's owner that is closer than a fixed-point radius.</summary>
readonly record struct TScanEnemy(CObject me, long radius)
{
    /// <summary>A creature that doesn't count.</summary>
    public CCreature? notarget { get; init; }

    /// <summary>Only heroes count.</summary>
    public bool mScanPlayer { get; init; }
}
