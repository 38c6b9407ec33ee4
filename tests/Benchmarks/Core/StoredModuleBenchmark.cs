/*
 * Compares loading a module through CFileUtil with inflating the same text from a bare deflate
 * file. Run generates the module, writes both files into a temporary folder, and then reads each
 * 200 times into one shared buffer. The folder is deleted even if a measurement throws.
 */
using System.IO.Compression;
using System.Text;
using Benchmarks.Measuring;
using Client.Common.Files;

namespace Benchmarks.Core;

/// <summary>Reads a stored Lua module of 20 KB; the client reads hundreds of them at start-up.</summary>
static class StoredModuleBenchmark
{
    const int Times = 200;

    public static void Run()
    {
        // The buffer of 1,048,576 bytes holds the whole module of 20,000 with room to spare.
        byte[] module = Module(20_000), buffer = new byte[1 << 20];
        var folder = Directory.CreateTempSubdirectory("client-benchmark-").FullName;
        try
        {
            string stored = Path.Combine(folder, "ui%main%view.lua"), bare = Path.Combine(folder, "bare");
            CFileUtil.SaveEncryptLua(module, stored);
            // Disposing the stream writes its last block and closes the file, so the copy is
            // complete before it is read.
            using (var deflate = new DeflateStream(File.Create(bare), CompressionLevel.SmallestSize)) deflate.Write(module);

            Ratio.Print($"read {Times} stored modules, against inflating the same bytes from a file", () => Load(stored, buffer), () =>
            {
                for (var n = 0; n < Times; n++) Inflate(File.ReadAllBytes(bare), buffer);
            });
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static void Load(string path, byte[] buffer)
    {
        long length = 0;
        for (var n = 0; n < Times; n++) CFileUtil.LoadEncryptBytesNoGC(path, buffer, ref length);
    }

    static void Inflate(byte[] packed, byte[] buffer)
    {
        using var deflate = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        // Asks for more than the module holds, so reading goes on to the end of the stream; the
        // short result must not throw.
        deflate.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false);
    }

    static byte[] Module(int length)
    {
        // The fixed seed gives the same module in each run.
        var random = new Random(1);
        string[] names = ["view", "item", "count", "reward", "button", "label", "hero", "level", "icon", "callback"];
        var text = new StringBuilder();
        while (text.Length < length)
        {
            string a = names[random.Next(names.Length)], b = names[random.Next(names.Length)];
            text.Append(
                $"function {a}:set_{b}_{random.Next(100)}({b})\n"
                    + $"    if self.{a} ~= {random.Next(10000)} then self.{b}.text = \"{random.Next():x}\" end\nend\n\n");
        }
        // Cuts the last function off at the wanted length; the text is all ASCII, so characters
        // and bytes are equal in number.
        return Encoding.UTF8.GetBytes(text.ToString(0, length));
    }
}
