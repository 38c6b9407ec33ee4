using Engine;
using Engine.Lua;
using static System.Environment;

namespace Packer.Making;

/// <summary>Runs the makers over files and folders, and skips those whose results are in the cache. Any thread may call.</summary>
sealed class Workshop(string cacheFolder, Action<string> warn, string? spareCache = null)
{
    readonly MadeCache _cache = new(Path.GetFullPath(cacheFolder), spareCache == null ? null : new(spareCache));
    readonly Lock _warning = new();
    int _runs;

    /// <summary>Where what is made of a content folder is kept between runs. Any number of programs may share it.</summary>
    public static string CacheOf(string content) => Path.GetFullPath(Path.Combine(content, "..", "artifacts", "made"));

    /// <summary>Where it goes if that cache can't be written, as when it belongs to another user.</summary>
    public static string SpareCache =>
        Path.Combine(GetFolderPath(SpecialFolder.LocalApplicationData, SpecialFolderOption.DoNotVerify), Host.Identifier, "made");

    /// <summary>How many jobs had to run, because the cache didn't have their results.</summary>
    public int Runs => _runs;

    /// <summary>Hears how much of a source has been made, from 0 to 1, perhaps several times.</summary>
    public Action<string, double>? Made { get; init; }

    /// <summary>Whether a source of a package that can't be made is left out with a warning. Otherwise it is an error.</summary>
    public bool LeavesOutBroken { get; init; }

    public void Warn(string text)
    {
        lock (_warning) warn(text);
    }

    /// <summary>
    /// The files in a folder, at any depth and sorted by name, with every source replaced by what is made of it. Hidden files are left out.
    /// </summary>
    /// <param name="user">The job that needs them, if any.</param>
    public List<MadeFile> Files(string folder, Job? user = null)
    {
        folder = Path.GetFullPath(folder);
        var files = Each([.. Sources(folder)], source =>
        {
            var place = Path.GetRelativePath(folder, source).Replace('\\', '/');
            place = place[..(place.LastIndexOf('/') + 1)];
            return MakeIfSound(source, user).Select(file => file with { Name = place + file.Name });
        });
        return [.. files.OrderBy(file => file.Name, StringComparer.Ordinal)];
    }

    List<MadeFile> MakeIfSound(string source, Job? user)
    {
        try
        {
            return Make(source, user);
        }
        catch (FormatException error) when (LeavesOutBroken && user == null)
        {
            Warn($"left out: {error.Message}");
            return [];
        }
    }

    /// <summary>What is made of one source; a plain file comes back as it is.</summary>
    public List<MadeFile> Make(string source, Job? user = null)
    {
        if (Makers.For(source) is not { } maker) return [SourceErrors.Naming(source, () => Plain(source))];
        user?.Employs(maker);
        return Make(maker, source, Path.GetFileName(source)[..^maker.Source.Length], user);
    }

    static MadeFile Plain(string source)
    {
        if (source.EndsWith(".lua", StringComparison.Ordinal) && LuaSyntax.FindMistake(File.ReadAllBytes(source)) is { } mistake)
            throw new FormatException($"{source}: {mistake}");
        return MadeFile.Plain(source);
    }

    public List<MadeFile> Make(Maker maker, string source, string stem, Job? user = null)
    {
        var files = Run($"{maker.Source} {source}", maker.Version, new(this, source, stem, user), job =>
        {
            job.Uses(source);
            maker.Make(job);
        });
        Made?.Invoke(source, 1);
        return files;
    }

    /// <summary>
    /// Another form of a file, such as a zip that holds it. The form's name and the version must tell all that the
    /// result depends on besides the bytes.
    /// </summary>
    public MadeFile Convert(MadeFile file, string form, Func<byte[], byte[]> convert, string version = "")
    {
        // A made file's path begins with its job's record. Two overlays can make different files of one source, and with one key
        // each process would delete the other's result.
        var key = $"{form} {file.Source} {Path.GetFileNameWithoutExtension(file.Path)}";
        return Run(key, file.Md5 + version, new(this, file.Source, "", null), job => job.Write(file.Name, convert(file.Read())))[0] with
        {
            Name = file.Name
        };
    }

    /// <summary>Works on all items in parallel and keeps their order. One FormatException then tells the mistakes of all of them.</summary>
    public static List<TResult> Each<T, TResult>(IReadOnlyList<T> items, Func<T, IEnumerable<TResult>> work)
    {
        var results = new TResult[items.Count][];
        var errors = new Exception?[items.Count];
        Parallel.For(0, items.Count, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, index =>
        {
            try
            {
                results[index] = [.. work(items[index])];
            }
            catch (Exception error) when (error is FormatException or IOException or UnauthorizedAccessException)
            {
                errors[index] = error;
            }
        });
        Exception[] failed = [.. errors.OfType<Exception>()];
        return failed is []
            ? [.. results.SelectMany(result => result)]
            : throw new FormatException(string.Join('\n', failed.Select(error => error.Message)), failed[0]);
    }

    static IEnumerable<string> Sources(string folder) =>
        FolderWalk.Entries(folder, inner => Makers.For(inner.Name) == null).Select(entry => entry.FullName);

    List<MadeFile> Run(string key, string version, Job job, Action<Job> make)
    {
        if (_cache.Find(key, version, job.Source) is { } cached) return cached;
        Interlocked.Increment(ref _runs);
        SourceErrors.Naming(job.Source, () => make(job));
        return _cache.Keep(key, version, job);
    }
}
