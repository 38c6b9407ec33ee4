/*
 * Writes one file per entry of s_formats into a temporary folder and reads it back through the
 * entry's own reader. FirstStep goes over the table twice: the first pass compares each content
 * with Whole and decides whether the sample fails, the second damages each file and only tells
 * what its reader makes of it. A reader therefore has to answer damaged input with a text, since
 * an exception would leave FirstStep before Sample.End.
 */
using System.Text;
using Client.Common.Files;
using Client.Common.Json;
using Engine;
using Engine.Lua;
using Engine.Objects;
using Protocol.Ciphers;
using TinyJSON;

namespace Samples;

/// <summary>
/// Writes a file of each format, reads it back as scripts do, then reads it again with one bit flipped.
/// Without a window, the program ends after it.
/// </summary>
sealed class FormatsShow : Behaviour
{
    /// <summary>Whole is what the undamaged file must read as.</summary>
    sealed record Format(string Name, string File, Action<string> Write, Func<string, string> Read, string Whole);

    /// <summary>
    /// File names must differ, because the entries share one folder and the second pass reopens
    /// what the first wrote.
    /// </summary>
    static readonly Format[] s_formats =
    [
        new("stored module", "city%greeting.lua", path => CFileUtil.SaveEncryptLua("return 'Lua counts ' .. 6 * 7"u8.ToArray(), path),
            RunModule, "Lua counts 42"),
        new("string file", "captain", path => ZVFileUtil.SaveEncryptString("Grüße, Kapitän 船", path), ReadStringFile, "Grüße, Kapitän 船"),
        new("static data file", "prices", path => CFileUtil.SaveObject(Coder.SetBytes(Coder.Compress("{\"bread\":3}"u8.ToArray())), path),
            ReadStaticFile, "{\"bread\":3}"),
        new("settings", "config.json", path => CFileUtil.SaveFile(path, "{\"volume\":0.5}"),
            path => $"{new JSONObject(CFileUtil.LoadFile(path))}", "{\"volume\":0.5}"),
        new("binary table", "heroes", path => CFileUtil.SaveObject(Binary("{\"gold\":100,\"heroes\":{\"Ada\":1,\"Bo\":2}}"), path),
            ReadAndUpdateTable, "{\"gold\":250,\"heroes\":{\"Ada\":1,\"Cy\":1}}"),
    ];

    [Setting] public NewsText News { get; set; } = null!;

    protected override void FirstStep()
    {
        var folder = Path.Combine(Folders.Temporary, "formats");
        // Old files go first, so that a write that does nothing can't be hidden by the file of an
        // earlier run.
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        CFileUtil.CreateDirectory(folder);

        var good = true;
        foreach (var format in s_formats)
        {
            var path = Path.Combine(folder, format.File);
            format.Write(path);
            var content = format.Read(path);
            // One mismatch keeps this false, yet the loop goes on and tells the remaining formats
            // too.
            good &= content == format.Whole;
            News.Tell($"{format.Name}: {content}");
        }
        foreach (var format in s_formats)
        {
            var path = Path.Combine(folder, format.File);
            var bytes = File.ReadAllBytes(path);
            // Flips bit 2 of the middle byte, so 0x41 would become 0x45, and the length stays the
            // same.
            bytes[bytes.Length / 2] ^= 4;
            File.WriteAllBytes(path, bytes);
            News.Tell($"{format.Name}, one bit flipped: {format.Read(path)}");
        }
        if (!good) Log.Error("formats", "A file doesn't read as what was written");
        Sample.End(hasFailed: !good);
    }

    static string RunModule(string path)
    {
        var buffer = new byte[1024];
        long length = 0;
        CFileUtil.LoadEncryptBytesNoGC(path, buffer, ref length);
        // A length still at zero after loading counts as failure. Otherwise only the first length
        // bytes of the buffer are the module, which has to fit into 1,024 bytes.
        if (length == 0) return "no module";
        using var lua = new LuaEnv();
        return $"{lua.Run(buffer.AsSpan(0, (int)length), Path.GetFileName(path))[0]}";
    }

    static string ReadStringFile(string path)
    {
        var content = "";
        // Content is used only when the call returns 0.
        return ZVFileUtil.LoadEncryptString(path, ref content) == 0 ? content : "no text";
    }

    /// <summary>
    /// Undoes the writing in reverse order: the writer compresses and then applies SetBytes, so
    /// SetBytes comes first here and unzipping second. The same call serves both ways.
    /// </summary>
    static string ReadStaticFile(string path) =>
        Coder.GzipRead(Coder.SetBytes(CFileUtil.LoadObject(path)!)) is { } content ? Encoding.UTF8.GetString(content) : "no data";

    static string ReadAndUpdateTable(string path)
    {
        var table = new JSONObject(CFileUtil.LoadObject(path), is_bin: true);
        // Merging overwrites gold with 250, removes Bo because his value is null, adds Cy and
        // leaves Ada alone. Merge is reached only if the bytes were read as a table.
        return table.IsTable && table.Merge(Binary("{\"gold\":250,\"heroes\":{\"Bo\":null,\"Cy\":1}}")) ? $"{table}" : "no table";
    }

    static byte[] Binary(string json) => BinaryPrinter.Bytes(new Parser().Load(json)!);
}
