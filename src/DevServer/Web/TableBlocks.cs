namespace DevServer.Web;

/// <summary>The answer to a request that goes over HTTP: a header, then blocks that hold the tables a, b and d.</summary>
public static class TableBlocks
{
    /// <summary>
    /// A block has a head (name, a digest that clients ignore, time, enciphered flag, length), nine unused bytes and the content. The last
    /// block is enciphered with the sample deployment's string key.
    /// </summary>
    public const string Sample = "\n{\"ret_code\":0,\"ret_time_s\":1700000000}"
        + "[c0:0:1700000000:0:73]012345678[a:0:1:0:3]012345678one[b:0:2:1:5]012345678\"two\"[a:0:3:0:5]012345678three"
        + "[c1:0:1700000001:1:42]012345678\"Ob8Xbbk2Uvhz3m1BnKnu73YqaSGFph0HIu6u6hNH\"";
}
