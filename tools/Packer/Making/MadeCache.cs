using System.Reflection;
using Client.Common.Files;
using Protocol.Files;

namespace Packer.Making;

/// <summary>
/// Keeps made files between runs. Each job has a record with a CRC, its inputs' stamps and its outputs; the outputs' bytes lie beside
/// it, named by their digests. Every file appears by a rename, so any number of threads and processes may share the folder.
/// </summary>
/// <param name="spare">Takes what can't be written to the folder, as when that belongs to another user.</param>
sealed class MadeCache(string folder, MadeCache? spare = null)
{
    /// <summary>The build puts a digest of the packer's source files there.</summary>
    static readonly string s_code =
        typeof(MadeCache).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(a => a.Key == "SourceHash").Value!;

    /// <summary>How long a result stays after its last use once there is a newer one: another process may be about to read it.</summary>
    static readonly TimeSpan s_grace = TimeSpan.FromMinutes(10);

    /// <summary>Null when the job never ran, its version or one of its inputs has changed since, or its record is damaged.</summary>
    public List<MadeFile>? Find(string key, string version, string source) =>
        FindHere(key, version, source) ?? spare?.Find(key, version, source);

    List<MadeFile>? FindHere(string key, string version, string source)
    {
        var record = RecordOf(key);
        if (!File.Exists(record)) return null;
        try
        {
            if (SummedBytes.Unwrap(MadeFile.ReadShared(record)) is not { } content) return null;
            using var reader = new BinaryReader(new MemoryStream(content));
            if (reader.ReadString() != s_code + version) return null;
            var inputs = new Dictionary<string, string>();
            for (var left = reader.ReadInt32(); left > 0; left--) inputs[reader.ReadString()] = reader.ReadString();
            if (inputs.Any(input => Stamp.Of(input.Key) != input.Value)) return null;
            var files = new List<MadeFile>();
            for (var left = reader.ReadInt32(); left > 0; left--)
            {
                var name = reader.ReadString();
                var size = reader.ReadInt32();
                var md5 = reader.ReadString();
                files.Add(new(name, source, $"{record}.{md5}", size, md5) { Inputs = inputs });
            }
            if (!files.TrueForAll(file => new FileInfo(file.Path) is { Exists: true } found && found.Length == file.Size)) return null;
            files.ForEach(NoteUse);
            return files;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static void NoteUse(MadeFile file)
    {
        try
        {
            File.SetLastWriteTimeUtc(file.Path, DateTime.UtcNow);
        }
        catch (Exception error) when (error is UnauthorizedAccessException or IOException and not FileNotFoundException)
        {
            // The file is another user's, or its file system knows no times. It is just as good.
        }
    }

    /// <summary>A job without outputs isn't remembered: it may have lacked a tool that is there next time.</summary>
    public List<MadeFile> Keep(string key, string version, Job job)
    {
        if (job.Outputs.Count == 0) return [];
        try
        {
            return KeepHere(key, version, job);
        }
        catch (Exception error) when (spare != null && NoAccess.Caused(error))
        {
            return spare.Keep(key, version, job);
        }
    }

    List<MadeFile> KeepHere(string key, string version, Job job)
    {
        string record = RecordOf(key), home = Path.GetDirectoryName(record)!;
        Directory.CreateDirectory(home);
        var files = new List<MadeFile>();
        var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(s_code + version);
        writer.Write(job.Inputs.Count);
        foreach (var (path, stamp) in job.Inputs)
        {
            writer.Write(path);
            writer.Write(stamp);
        }
        writer.Write(job.Outputs.Count);
        foreach (var (name, content) in job.Outputs)
        {
            var md5 = MadeFile.Md5Of(content);
            files.Add(new(name, job.Source, $"{record}.{md5}", content.Length, md5) { Inputs = job.Inputs });
            Put(files[^1].Path, content);
            writer.Write(name);
            writer.Write(content.Length);
            writer.Write(md5);
        }
        Put(record, SummedBytes.Wrap(bytes.ToArray()));
        foreach (var old in Directory.GetFiles(home, Path.GetFileName(record) + ".*"))
            if (old != record && !files.Exists(file => file.Path == old) && File.GetLastWriteTimeUtc(old) < DateTime.UtcNow - s_grace)
                File.Delete(old);
        return files;
    }

    string RecordOf(string key)
    {
        var digest = Stamp.Digest(key);
        return Path.Combine(folder, digest[..1], digest);
    }

    /// <summary>A WholeFile won't do here: its temporary name is unique only within one process.</summary>
    void Put(string path, byte[] content)
    {
        var temporary = Path.Combine(folder, Guid.NewGuid().ToString("N") + ".new");
        try
        {
            File.WriteAllBytes(temporary, content);
            Replace(path, temporary);
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    /// <summary>
    /// On Windows, nobody can replace a file that another process has open. It stays then: a made file is the same, and without a new
    /// record the job only runs again next time.
    /// </summary>
    static void Replace(string path, string temporary)
    {
        try
        {
            WholeFile.Replace(temporary, path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException && File.Exists(path))
        {
        }
    }
}
