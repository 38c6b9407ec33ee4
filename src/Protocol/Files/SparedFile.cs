namespace Protocol.Files;

/// <summary>
/// A file that can't be downloaded or made again. Beside it lies NAME.spare: a CRC, followed by the same content. Reading compares the two,
/// and restores a damaged file from its spare.
/// </summary>
public static class SparedFile
{
    public const string SpareEnding = ".spare";

    const string DamagedEnding = ".damaged";

    /// <summary>
    /// A full disk changes neither file. The spare is committed first, so after a crash in between it holds the newer content.
    /// </summary>
    /// <param name="isFenced">False for a program other than the client, as in WholeFile.WriteUnfenced.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isFenced = true)
    {
        Func<string, string> check = isFenced ? Fence.Writing : static path => path;
        using var spare = new WholeFile(path + SpareEnding, flush: true, check);
        using var file = new WholeFile(path, flush: false, check);
        spare.Stream.Write(SummedBytes.Wrap(content));
        spare.Stream.Flush();
        file.Stream.Write(content);
        file.Stream.Flush();
        spare.Commit();
        file.Commit();
    }

    /// <summary>
    /// Returns null if there is no file: one that was deleted stays deleted. Without a sound spare, the file's content is returned
    /// unchecked. The caller must have checked the path against the fence.
    /// </summary>
    /// <param name="tell">Gets a sentence for the log when the file was restored.</param>
    /// <param name="isEdit">Given the file's content and the spare's, whether their difference is an edit by hand, which stays.</param>
    public static byte[]? Read(string path, Action<string> tell, Func<byte[], byte[], bool>? isEdit = null)
    {
        if (!File.Exists(path)) return null;
        if (ReadSpare(path + SpareEnding) is not { } spare) return File.ReadAllBytes(path);
        try
        {
            var content = File.ReadAllBytes(path);
            if (content.SequenceEqual(spare) || isEdit?.Invoke(content, spare) == true) return content;
            var kept = FreeName(path);
            WholeFile.WriteUnfenced(kept, content);
            WholeFile.WriteUnfenced(path, spare);
            tell(
                $"{path} was damaged: it is restored from its spare copy, and kept as {Path.GetFileName(kept)}. To edit it by hand, "
                    + "delete the spare first");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            tell($"{path} can't be read or restored, so its spare copy is used: {error.Message}");
        }
        return spare;
    }

    /// <summary>Renames a file that is beyond repair, so that the next write doesn't destroy what is left. Returns its new path.</summary>
    public static string PutAside(string path)
    {
        var kept = FreeName(path);
        File.Move(Fence.Writing(path), kept);
        return kept;
    }

    static string FreeName(string path)
    {
        var name = path + DamagedEnding;
        for (var number = 2; File.Exists(name); number++) name = $"{path}{DamagedEnding}{number}";
        return name;
    }

    static byte[]? ReadSpare(string path)
    {
        try
        {
            return File.Exists(path) ? SummedBytes.Unwrap(File.ReadAllBytes(path)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
