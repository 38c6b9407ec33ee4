using Protocol.Ciphers;

namespace DevServer.Web;

/// The answer to a request that goes over HTTP: a header, then blocks that hold tables.
static class TableBlocks
{
    public static string Sample => "\n{\"ret_code\":0,\"ret_time_s\":1700000000}"
        + Block("c0", 1700000000, Block("a", 1, "one") + Block("b", 2, "\"two\"", enciphered: true) + Block("a", 3, "three"))
        + Block("c1", 1700000001, $"\"{CryptCompress.EncryptString(Block("d", 9, "four"))}\"", enciphered: true);

    /// Name, digest (of which clients make nothing), time, whether the content is enciphered, its length; then nine bytes that mean nothing.
    static string Block(string name, long time, string content, bool enciphered = false) =>
        $"[{name}:0:{time}:{(enciphered ? 1 : 0)}:{content.Length}]012345678{content}";
}
