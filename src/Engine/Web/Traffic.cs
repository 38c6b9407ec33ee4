namespace Engine.Web;

/// <summary>The bytes that the program has sent and received so far, without the protocols' own headers. Thread-safe.</summary>
public static class Traffic
{
    static long s_sent, s_received;

    public static long Sent => Interlocked.Read(ref s_sent);
    public static long Received => Interlocked.Read(ref s_received);

    public static void CountSent(long bytes) => Interlocked.Add(ref s_sent, bytes);
    public static void CountReceived(long bytes) => Interlocked.Add(ref s_received, bytes);
}
