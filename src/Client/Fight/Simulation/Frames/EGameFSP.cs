namespace ZorvGame;

/// <summary>The constants of the frame sync ("FSP"), which runs a battle in numbered logic frames.</summary>
static class EGameFSP
{
    /// <summary>The length of a logic frame in milliseconds.</summary>
    public const int clientFrameMsTime = 64;

    /// <summary>The length of a logic frame in seconds.</summary>
    public const float clientFrameScTime = 0.064f;

    /// <summary>The length of a logic frame in fixed-point seconds.</summary>
    public const long clientFrameScLongTime = 4194;
    public const int clientFrameInterval = 16;

    /// <summary>In milliseconds.</summary>
    public const int serverTimeout = 15000;
    public const bool enableSpeedUp = true;
    public const int defaultSpeed = 1;
    public const int frameBufferSize = 0;
    public const bool enableAutoBuffer = true;

    /// <summary>Client frames for each server frame. The host sets it when it starts.</summary>
    public static int clientFrameRateMultiple = 4;

    /// <summary>The milliseconds from an earlier logic frame to this one.</summary>
    public static int Elapsed(int frameIndex, int sinceFrame) => (frameIndex - sinceFrame) * clientFrameMsTime;
}
