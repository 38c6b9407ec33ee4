using Client.Diagnostics;
using Engine;
using Protocol.Files;

namespace Client.Common.Files;

/// <summary>
/// Reads packed files: entries of an archive, addressed as "jar:file://ARCHIVE!/ENTRY". Phones store shipped files that way.
/// </summary>
static class PackedFile
{
    const string Scheme = "jar:";
    const string FileScheme = "jar:file://";

    /// <summary>The start of the packed-file paths of the shipped files.</summary>
    public static string OwnPackage => $"{FileScheme}{Folders.Content}!/assets/";

    /// <summary>Whether the path names a packed file. Accepts null, because scripts may pass nil.</summary>
    public static bool IsPath(string? path) => path?.StartsWith(FileScheme, StringComparison.Ordinal) == true;

    /// <summary>Reads the entry. On failure it returns null and sets the error message.</summary>
    public static byte[]? Read(string path, out string? error)
    {
        error = null;
        try
        {
            // On a desktop the program's own package is no archive: its files lie in a folder.
            if (path.StartsWith(OwnPackage, StringComparison.Ordinal))
                return File.ReadAllBytes(Fence.Reading(Util.GetStreamingAssetsPath() + path[OwnPackage.Length..]));
            var place = path[(IsPath(path) ? FileScheme : Scheme).Length..];
            if (place.Split("!/", 2) is not [var archive, var entry])
                throw new InvalidDataException($"{path} names no file in an archive.");
            using var source = File.OpenRead(Fence.Reading(archive));
            return Archive.Read(source, entry);
        }
        catch (Exception caught)
        {
            error = caught.Message;
            return null;
        }
    }

    /// <summary>Reads the entry, trying up to three times while the result is null or empty.</summary>
    public static byte[]? Load(string path, bool logPath = true)
    {
        byte[]? bytes = null;
        for (var attempt = 0; attempt < 3 && bytes is not { Length: > 0 }; attempt++)
        {
            if (logPath) Debuger.Log("[FILE Path]" + path);
            bytes = Read(path, out var error);
            if (bytes != null) Debuger.LogRoutineError("[FILE Content]" + bytes.Length);
            else Debuger.LogError("[WWW Error]read streaming file error!  " + error);
        }
        return bytes;
    }

    public static string Text(byte[] bytes)
    {
        using var reader = new StreamReader(new MemoryStream(bytes));
        return reader.ReadToEnd();
    }
}
