/*
 * Parses hand-made HTTP responses without a server, to pin down which codes and tables the client
 * takes from sound and damaged ones. A response is a line break, a JSON header and then blocks;
 * the outer blocks are containers whose content is again blocks, one for each table. Block builds
 * either kind, and Read runs NetHttp.ParseData and sums up the result as text. Log lines that the
 * parser is to write are announced with Expect before it runs.
 */
using System.Text;
using Client.Net;
using Client.Net.Http;
using DevServer.Web;
using Protocol.Ciphers;
using Xunit;

namespace Client.Tests.Net;

public sealed class HttpAnswerTests : NetTest
{
    const string Start = "\n{\"ret_code\":0,\"ret_time_s\":1700000000}";

    /// <summary>
    /// The length counts the content's UTF-8 bytes but not the nine characters between bracket and
    /// content. Block("a", "one") gives [a:0:1:0:3]012345678one, which has 11 + 9 + 3 = 23 bytes,
    /// the length its container states in the rows below.
    /// </summary>
    static string Block(string name, string content, int enciphered = 0) =>
        $"[{name}:0:1:{enciphered}:{Encoding.UTF8.GetByteCount(content)}]012345678{content}";

    /// <summary>Parses a response, and returns its code followed by the tables as name=content.</summary>
    static string Read(string answer)
    {
        var package = new HttpPackage(new NetReq());
        var code = NetHttp.ParseData(Encoding.UTF8.GetBytes(answer), package);
        return string.Join(' ', [code.ToString(),
            .. package.m_data_list.Select(t => $"{t.m_table_name}={Encoding.UTF8.GetString(t.m_data!)}")]);
    }

    [Fact]
    public void Tables_come_in_blocks_within_blocks() => Assert.Equal("0 a=three b=two d=four", Read(TableBlocks.Sample));

    /// <summary>
    /// A header without ret_time_s gives -5, and a ret_code too large for 32 bits counts like a
    /// missing one. With a code other than 0, the tables are read only if refresh_code is set, as
    /// the two rows with code 5 show.
    /// </summary>
    [Theory]
    [InlineData("", "-2")]
    [InlineData("{\"ret_code\":0}", "-3")]
    [InlineData("\n}{\"ret_code\":0}", "-3")]
    [InlineData("\n{ret_code}", "-3")]
    [InlineData("\n{\"code\":0}", "-4")]
    [InlineData("\n{\"ret_code\":99999999999}", "-4")]
    [InlineData("\n{\"ret_code\":0}", "-5")]
    [InlineData("\n{\"ret_code\":5,\"ret_time_s\":1}[c:0:1:0:23]012345678[a:0:1:0:3]012345678one", "5")]
    [InlineData("\n{\"ret_code\":5,\"refresh_code\":1,\"ret_time_s\":1}[c:0:1:0:23]012345678[a:0:1:0:3]012345678one", "5 a=one")]
    [InlineData("\n{\"ret_code\":-7}", "-7")]
    public void The_header_tells_whether_to_read_on(string answer, string read) => Assert.Equal(read, Read(answer));

    /// <summary>Each input follows a valid table, once at the top level and once inside a container block.</summary>
    [Theory]
    [InlineData("", "0")]
    [InlineData("] [] \0[x", "0")]
    [InlineData("[b:0:1:0]", "FORMAT_ERR")]
    [InlineData("[b:0:1:0:x]", "FORMAT_ERR")]
    [InlineData("[b:0:1:0:-1]012345678", "FORMAT_ERR")]
    [InlineData("[b:0:1:1:1]012345678x", "FORMAT_ERR")]
    [InlineData("[b:0:1:0:4]012345678abc", "DATA_OUT_OF_INDEX")]
    [InlineData("[b:0:1:0:0]", "DATA_OUT_OF_INDEX")]
    [InlineData("[b:0:1:0:9223372036854775807]012345678abc", "DATA_OUT_OF_INDEX")]
    public void Damaged_blocks_end_their_level(string damage, string result)
    {
        var tables = new Dictionary<string, NetHttp.DataTableBrief>();
        var good = result == "0";
        if (damage == "[b:0:1:0]")
        {
            Expect("data header error:<b:0:1:0>");
            Expect("correct add key list = a");
        }
        else if (result == "FORMAT_ERR") Expect("str_tmp=b:0:1:");
        // The largest 64-bit length must be found out of range too, though adding a position to it
        // would overflow.
        Assert.Equal(good ? "NORMAL" : result,
            NetHttp.StringSplit(Encoding.UTF8.GetBytes(Block("a", "one") + damage), tables, 0).ToString());
        Assert.Equal(["a"], tables.Keys);
    }

    /// <summary>
    /// The container c1 claims to be enciphered but isn't Base64, and c2 ends in a block that
    /// promises 9 bytes and has none. Table b, which stands before that damage, still counts.
    /// </summary>
    [Fact]
    public void A_damaged_container_leaves_the_others()
    {
        Expect("decrypt failed: [c1]  -1");
        Expect("DataManager string split failed: [c2]  DATA_OUT_OF_INDEX");
        Assert.Equal("0 a=one b=two",
            Read(Start + Block("c0", Block("a", "one")) + Block("c1", "\"no Base64!\"", 1)
                + Block("c2", Block("b", "two") + "[c:0:1:0:9]")));
        Expect("string split failed: DATA_OUT_OF_INDEX");
        // The same damage outside a container fails the whole response, and even the sound table a
        // is dropped.
        Assert.Equal("-2", Read(Start + Block("c0", Block("a", "one")) + "[c:0:1:0:9]"));
    }

    /// <summary>Small contents are decoded in a shared buffer, whose leftover bytes must not leak into the next one.</summary>
    [Fact]
    public void Contents_end_where_they_end()
    {
        string Enciphered(string name, string content) => Block(name, $"\"{CryptCompress.EncryptString(content)}\"", 1);
        // Makes 20,000 times 10 hexadecimal digits, or 200,000 characters, so that a large content
        // comes between two small ones.
        var large = string.Concat(Enumerable.Range(0, 20_000).Select(i => i.ToString("x10")));
        Assert.Equal($"0 a=one b=two c={large} d=four",
            Read(Start + Enciphered("c0", Block("a", "one") + Block("b", "two")) + Enciphered("c1", Block("c", large))
                + Enciphered("c2", Block("d", "four"))));
    }
}
