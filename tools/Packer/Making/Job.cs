namespace Packer.Making;

/// <summary>One run of a maker: its source, what else it has read, and the files that it has made.</summary>
/// <param name="user">The job that has asked for this one's result, if any.</param>
sealed class Job(Workshop workshop, string source, string stem, Job? user)
{
    const int LongestChain = 16;

    /// <summary>The full path of the source file or folder. A change to it, or to anything in it, runs the maker again.</summary>
    public string Source => source;

    /// <summary>The source's name without the maker's ending: "login" for "login.bundle".</summary>
    public string Stem => stem;

    /// <summary>What the result depends on, each with the stamp that it had before it was read; see Stamp.Of.</summary>
    public Dictionary<string, string> Inputs { get; } = [];

    public List<(string Name, byte[] Bytes)> Outputs { get; } = [];

    /// <summary>This job's source, then those of the jobs that wait for it.</summary>
    IEnumerable<string> Chain => (user?.Chain ?? []).Prepend(source);

    /// <summary>Adds a made file. It takes the source's place in its folder; a maker may write several.</summary>
    public void Write(string name, byte[] bytes) => Outputs.Add((name, bytes));

    /// <summary>
    /// Call before reading a file or folder outside the source, so that a change to it runs the maker again. Returns the full path.
    /// </summary>
    /// <param name="path">Full, or relative to the folder that holds the source.</param>
    public string Uses(string path)
    {
        path = Path.GetFullPath(path, Path.GetDirectoryName(source)!);
        if (!Inputs.ContainsKey(path)) Inputs[path] = Stamp.Of(path);
        return path;
    }

    /// <summary>
    /// Notes that another maker works for this job, so that a new version of it runs this job again. Any thread may call.
    /// </summary>
    public void Employs(Maker maker)
    {
        lock (Inputs) Inputs[maker.Source] = maker.Version;
    }

    /// <summary>
    /// The files in the source folder, at any depth and sorted by name, with every source among them replaced by what is made of it.
    /// </summary>
    public List<MadeFile> Files() => Used(workshop.Files(source, this));

    /// <summary>What is made of another source, such as the picture of an SVG file; a plain file comes back as it is.</summary>
    public List<MadeFile> Made(string path)
    {
        path = Uses(path);
        if (Chain.Contains(path)) throw new FormatException($"{Path.GetFileName(path)} would be made of itself");
        if (Chain.Count() >= LongestChain) throw new FormatException($"more than {LongestChain} sources are made of one another");
        return Used(workshop.Make(path, this));
    }

    /// <summary>Tells how much of a long job is done, from 0 to 1.</summary>
    public void Tell(double share) => workshop.Made?.Invoke(source, share);

    public void Warn(string text) => workshop.Warn($"{source}: {text}");

    List<MadeFile> Used(List<MadeFile> files)
    {
        foreach (var (input, stamp) in files.SelectMany(file => file.Inputs)) Inputs.TryAdd(input, stamp);
        return files;
    }
}
