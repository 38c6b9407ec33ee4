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
    /// A full disk changes neither file. The spare is committed first, so after a crash in between it holds the newer content. Both get the
    /// same time, which an edit by hand changes and damage doesn't.
    /// </summary>
    /// <param name="isFenced">False for a program other than the client, as in WholeFile.WriteUnfenced.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isFenced = true)
    {
        Func<string, string> check = isFenced ? Fence.Writing : static path => path;
        using var spare = new WholeFile(path + SpareEnding, flush: true, check, isPrivate: true);
        using var file = new WholeFile(path, flush: false, check, isPrivate: true);
        spare.Stream.Write(SummedBytes.Wrap(content));
        file.Stream.Write(content);
        var time = DateTime.UtcNow;         // the same for both, because different times mean that somebody has edited the file
        file.Time = time;
        spare.Time = time;
        spare.Commit();
        file.Commit();
    }

    /// <summary>
    /// Returns null if neither file nor spare is there, so to delete a file by hand, delete both. Without a sound spare, the file's content
    /// is returned unchecked. The caller must have checked the path against the fence.
    /// </summary>
    /// <param name="tell">Gets a sentence for the log when the file was restored.</param>
    /// <param name="isReadable">For a file that people edit: whether it can be read with this content. Then an edit by hand stays.</param>
    public static byte[]? Read(string path, Action<string> tell, Func<byte[], bool>? isReadable = null)
    {
        if (ReadSpare(path + SpareEnding) is not { } spare) return File.Exists(path) ? File.ReadAllBytes(path) : null;
        try
        {
            if (!File.Exists(path))
            {
                WholeFile.WriteUnfenced(path, spare, isPrivate: true);
                tell($"{path} was missing: it is restored from its spare copy");
                return spare;
            }
            var content = File.ReadAllBytes(path);
            var isEdited = isReadable != null && File.GetLastWriteTimeUtc(path) != File.GetLastWriteTimeUtc(path + SpareEnding);
            if (content.SequenceEqual(spare) || isEdited && isReadable!(content)) return content;
            var kept = FreeName(path);
            WholeFile.WriteUnfenced(kept, content, isPrivate: true);
            WholeFile.WriteUnfenced(path, spare, isPrivate: true);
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
        FileMove.Replace(Fence.Writing(path), kept);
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
