using System.Text;
using System.Text.Json;
using Engine.Content;
using Libraries;
using Protocol;
using Protocol.Ciphers;

namespace Packer.Making;

/// <summary>
/// Turns NAME.static.json into NAME.bytes, compressed and encrypted as scripts read it with ZVUtil.GetStaticFile. Comments are dropped.
/// </summary>
static class StaticFileMaker
{
    public const string Ending = ".static.json";

    public static void Make(Job job)
    {
        using var json = DataFile.Parse(File.ReadAllBytes(job.Source), repeats: false);
        job.Write(job.Stem + ".bytes", Pack(JsonSerializer.SerializeToUtf8Bytes(json.RootElement)));
    }

    public static byte[] Pack(byte[] content)
    {
        byte[]? packed = null;
        Coder.GzipWrite(content, ref packed);
        using var cipher = new RC4(Encoding.UTF8.GetBytes(Deployment.Current.PacketKey));
        return cipher.EncryptByte(packed!);
    }
}
