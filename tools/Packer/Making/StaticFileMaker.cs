using System.Text;
using System.Text.Json;
using Libraries;
using Protocol;
using Protocol.Ciphers;

namespace Packer.Making;

/// <summary>Turns NAME.static.json into NAME.bytes, compressed and encrypted as scripts read it with ZVUtil.GetStaticFile. Comments are dropped.</summary>
static class StaticFileMaker
{
    public const string Ending = ".static.json";

    public static void Make(Job job)
    {
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(job.Source), new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip });
            byte[]? packed = null;
            Coder.GzipWrite(JsonSerializer.SerializeToUtf8Bytes(json.RootElement), ref packed);
            using var cipher = new RC4(Encoding.UTF8.GetBytes(Deployment.Current.PacketKey));
            job.Write(job.Stem + ".bytes", cipher.EncryptByte(packed!));
        }
        catch (JsonException error)
        {
            throw new FormatException($"it is no sound JSON: {error.Message}", error);
        }
    }
}
