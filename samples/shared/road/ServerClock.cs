using Engine.Frames;

namespace Samples;

/// <summary>
/// The sample server's clock in scenes and tests. It is the machine's until a scene ties it to the
/// engine's, which a headless run moves by hand.
/// </summary>
sealed class ServerClock : TimeProvider
{
    /// <summary>
    /// The ticks of the date at which the engine's real time was 0; 0 while the clock is the machine's. The server's threads read it.
    /// </summary>
    static long s_origin;

    /// <summary>From now on, upgrades and marches pass as quickly as the frames. Call it before the client connects.</summary>
    public static void FollowFrames() => Volatile.Write(ref s_origin, DateTimeOffset.UtcNow.AddSeconds(-Clock.RealTime).Ticks);

    /// <summary>Sets the clock back while it follows the frames, as somebody may do with a machine's.</summary>
    public static void SetBack(TimeSpan time) => Interlocked.Add(ref s_origin, -time.Ticks);

    public override DateTimeOffset GetUtcNow() =>
        Volatile.Read(ref s_origin) is > 0 and var origin
            ? new DateTimeOffset(origin, TimeSpan.Zero).AddSeconds(Clock.RealTime)
            : base.GetUtcNow();

    public override long GetTimestamp() =>
        Volatile.Read(ref s_origin) > 0 ? (long)(Clock.RealTime * TimestampFrequency) : base.GetTimestamp();
}
