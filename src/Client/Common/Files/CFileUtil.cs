using System.Collections;
using System.Text;
using Client.Diagnostics;
using Engine;
using Protocol.Files;

namespace Client.Common.Files;

/// <summary>
/// Local file access for the client and scripts. Methods that return an int give 0 on success and -1 on failure, and their matching readers
/// return an empty value on failure. Other methods throw unless documented otherwise. Text is UTF-8 with "\n" line ends.
/// </summary>
static partial class CFileUtil
{
    static readonly Lock s_appending = new();

    public static int TestFileAction() => FileGuard.Run(() => throw new IOException());

    public static int CreateDirectory(string path) => FileGuard.Run(() => Folders.CreatePrivate(Fence.Writing(path)));

    /// <summary>Replaces the file atomically. Null content, as from a failed JSON print, is an error and leaves the old file.</summary>
    public static int SaveFile(string file_name, string? content) => FileGuard.Run(() =>
    {
        ArgumentNullException.ThrowIfNull(content);
        WholeFile.Write(file_name, Encoding.UTF8.GetBytes(content + "\n"));
    });

    public static int AppendFile(string file_name, string content) => AppendFileSameLine(file_name, content + "\n");

    /// <summary>Appends without a line break. Appends are locked, because concurrent ones would overwrite each other.</summary>
    public static int AppendFileSameLine(string file_name, string content) => FileGuard.Run(() =>
    {
        lock (s_appending) File.AppendAllText(Fence.Writing(file_name), content);
    });

    public static void DeleteFile(string file_name) => ZVFileUtil.DeleteFile(file_name);

    public static string LoadFile(string file_name)
    {
        var content = "";
        ZVFileUtil.LoadString(file_name, ref content);
        return content;
    }

    public static byte[]? LoadFileBytes(string file_name)
    {
        byte[]? bytes = null;
        FileGuard.Run(() => bytes = ReadIfThere(file_name));
        return bytes;
    }

    /// <summary>The path may name a packed file.</summary>
    public static byte[]? LoadObject(string path)
    {
        byte[]? bytes = null;
        FileGuard.Run(() => bytes = PackedFile.IsPath(path) ? PackedFile.Load(path) : ReadIfThere(path));
        return bytes;
    }

    /// <summary>Reads plain text; despite the name, nothing is decrypted. The path may name a packed file.</summary>
    public static string LoadDecryptString(string path)
    {
        if (!PackedFile.IsPath(path)) return Fence.HasFile(path) ? LoadFile(path) : "";
        return PackedFile.Read(path, out _) is { } bytes ? PackedFile.Text(bytes) : "";
    }

    public static bool SaveDecryptString(string? content, string path) => SaveFile(path, content) == 0;

    /// <summary>Writes the first len bytes. If that fails, no file is left at the path.</summary>
    public static bool SaveObject(byte[] bytes, int len, string path) => SaveOrRemove(bytes, len, path, flush: true);

    static bool SaveOrRemove(byte[] bytes, int len, string path, bool flush)
    {
        try
        {
            WholeFile.WriteOrRemove(path, file => file.Write(bytes, 0, len), flush);
            return true;
        }
        catch (Exception error)
        {
            FileGuard.Announce(error);
            if (error is not (IOException or UnauthorizedAccessException))
                Log.Error("files", $"SAVE_FILE_FAIL:[{error.Message}], path:{path}");
            return false;
        }
    }

    /// <summary>Writes the bytes, or deletes the file if they are null.</summary>
    public static bool SaveObject(byte[]? bytes, string path) =>
        bytes != null ? SaveObject(bytes, bytes.Length, path) : ZVFileUtil.DeleteFile(path) == 0;

    public static string GetSubPath(string path, string split) => path[(path.LastIndexOf(split, StringComparison.Ordinal) + 1)..];

    public static void WriteBinary(string path, string filename, byte[] info) => WriteBinary(path + "/" + filename, info);

    public static void WriteBinary(string path, byte[] info) => WholeFile.Write(path, info);

    public static byte[] ReadBinary(string path, string filename) => File.ReadAllBytes(Fence.Reading(Join(path, filename)));

    /// <summary>The path may name a packed file.</summary>
    public static byte[]? OReadBinary(string path, string filename)
    {
        var full = Join(path, filename);
        return full.StartsWith("jar:", StringComparison.Ordinal) ? ReadJarBytes(full) : File.ReadAllBytes(Fence.Reading(full));
    }

    public static byte[]? ReadJarBytes(string path)
    {
        byte[]? bytes = null;
        if (!path.StartsWith("jar:", StringComparison.Ordinal)) return null;
        for (var attempt = 0; attempt < 3 && bytes is not { Length: > 0 }; attempt++)
        {
            Log.RoutineError("files", "[Jar File Reading!]False[p]0");
            bytes = PackedFile.Read(path, out var error);
            if (bytes == null) Log.Error("files", "[Read Jar Content Error]" + error);
        }
        return bytes;
    }

    /// <summary>Writes each string as one line.</summary>
    public static void WriteByteFile(List<string> str_list, string path, string file_name)
    {
        var lines = new StringBuilder();
        foreach (var line in str_list) lines.Append(line).Append('\n');
        WriteBinary(path, file_name, Encoding.UTF8.GetBytes(lines.ToString()));
    }

    /// <summary>Writes the text. If it is null or empty, nothing is written and an existing file is kept.</summary>
    public static void WriteStringFile(string path, string file_name, string? val)
    {
        if (!string.IsNullOrEmpty(val)) WriteBinary(path, file_name, Encoding.UTF8.GetBytes(val));
    }

    /// <summary>Adds the file's lines to the table, and logs each duplicate line once.</summary>
    public static void ReadFileInLine(string FILE_NAME, ref Hashtable exist_label)
    {
        if (!Fence.HasFile(FILE_NAME))
        {
            Debuger.Log("does not exist:" + FILE_NAME);
            return;
        }
        var repeated = new HashSet<string>();
        foreach (var line in File.ReadLines(FILE_NAME))
        {
            if (line.Length == 0) continue;
            if (!exist_label.ContainsKey(line)) exist_label.Add(line, line);
            else if (repeated.Add(line)) Debuger.Log("[]:" + line);
        }
    }

    /// <summary>Removes everything after the last ASCII letter.</summary>
    public static string SkipLastSymble(string? str)
    {
        var length = str?.Length ?? 0;
        while (length > 0 && !char.IsAsciiLetter(str![length - 1])) length--;
        return length == 0 ? "" : str![..length];
    }

    static string Join(string path, string filename) => filename.Length == 0 ? path : path + "/" + filename;

    static byte[]? ReadIfThere(string path) => Fence.HasFile(path) ? File.ReadAllBytes(path) : null;
}
