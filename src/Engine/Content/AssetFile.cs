using System.Runtime.ExceptionServices;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// A file read as one kind of asset. Name is its place in the folder, with "/" and ending: "ui/frame.png".
/// Loading has two halves: decoding, which a worker may do ahead, and making the asset, on the main thread.
/// </summary>
sealed class AssetFile(AssetFolder folder, string name, string ending, AssetKind kind)
{
    /// <summary>How many files may refer to one another in a row. Readers recurse, so a longer chain could overflow the stack.</summary>
    public const int LongestChain = 32;

    readonly Lock _gate = new();
    object? _decoded;               // what a worker decoded ahead, or the ExceptionDispatchInfo of its failure
    int _depth;                     // while it is being loaded, its place in the chain of files that wait for each other; else 0
    EngineObject? _loaded;
    WeakReference<EngineObject>? _released;
    bool _isDamaged;                // an entry of a bundle can't change, so it is decoded and reported only once

    /// <summary>The file whose reader is running on the main thread. Its references are looked up in its own folder first.</summary>
    public static AssetFile? Current { get; private set; }

    public AssetFolder Folder => folder;
    public AssetKind Kind => kind;
    public string Name => name;

    /// <summary>The name without its ending: "ui/frame".</summary>
    public string Path => name[..^ending.Length];

    /// <summary>The name without folders and ending: "frame".</summary>
    public string ShortName => name[(name.LastIndexOf('/') + 1)..^ending.Length];

    /// <summary>For messages.</summary>
    public string FullPath => folder.Source.Describe(name);

    /// <summary>The asset, if it has been loaded. One that was released is still found for as long as somebody refers to it.</summary>
    public EngineObject? Loaded
    {
        get => _loaded ?? (_released?.TryGetTarget(out var asset) == true ? asset : null);
        set
        {
            _loaded = value;
            _released = null;
        }
    }

    /// <summary>Whether a worker has nothing to do for it.</summary>
    public bool IsReady => Loaded.IsAlive() && !kind.IsPlayedLater;

    /// <summary>Leaves the asset to those who refer to it. The next load holds it again, or reads the file anew.</summary>
    public void Release()
    {
        if (_loaded is null) return;
        _released = new WeakReference<EngineObject>(_loaded);
        _loaded = null;
    }

    /// <summary>Any thread may call.</summary>
    public byte[] ReadBytes() => folder.Source.Read(name);

    /// <summary>The asset of another type at the same path, perhaps in the same file.</summary>
    public T As<T>() where T : EngineObject => Beside<T>() ?? throw new FormatException($"There is no {typeof(T).Name} beside it");

    public T? Beside<T>() where T : EngineObject => (T?)folder.Load(Path, typeof(T));

    /// <summary>
    /// On a worker: decodes the file and keeps the result for Load. Null if it is ready, or known to be damaged.
    /// </summary>
    public object? DecodeAhead()
    {
        lock (_gate)
        {
            if (IsReady || _isDamaged) return null;
            try
            {
                return _decoded ??= kind.Decode(this);
            }
            catch (Exception e)
            {
                _decoded = ExceptionDispatchInfo.Capture(e);
                return _decoded;
            }
        }
    }

    /// <summary>For readers: the result of the kind's Decode, from a worker if one has done it.</summary>
    public T Decoded<T>()
    {
        try
        {
            var decoded = TakeDecoded();
            (decoded as ExceptionDispatchInfo)?.Throw();
            return (T)(decoded ?? kind.Decode(this));
        }
        catch when (folder.IsBundle)
        {
            _isDamaged = true;
            throw;
        }
    }

    /// <summary>Waits for a worker that is decoding the file right now.</summary>
    public object? TakeDecoded()
    {
        lock (_gate)
        {
            var decoded = _decoded;
            _decoded = null;
            return decoded;
        }
    }

    /// <summary>Null if the file can't be read; the log says why.</summary>
    public EngineObject? Load()
    {
        if (Loaded.OrNull() is { } loaded)
        {
            _loaded = loaded;
            return loaded;
        }
        if (_isDamaged) return null;
        if (_depth > 0) throw new FormatException($"'{Name}' contains itself");
        var outer = Current;
        if (outer?._depth == LongestChain)
            throw new FormatException($"'{Name}' isn't loaded: more than {LongestChain} files refer to one another in a row");
        Current = this;
        _depth = (outer?._depth ?? 0) + 1;
        try
        {
            Loaded = kind.Read(this);
            if (Loaded is not Asset asset) return Loaded;
            asset.File = this;
            if (asset.Name == "") asset.Name = ShortName;
        }
        catch (Exception e)
        {
            Log.Error("content", $"'{FullPath}' can't be read as {kind.Name}", e);
            Loaded = folder.IsBundle ? null : kind.StandIn?.Invoke();
        }
        finally
        {
            Current = outer;
            _depth = 0;
        }
        return Loaded;
    }
}
