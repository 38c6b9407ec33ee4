using Engine.Drawing;
using Engine.Objects;
using Engine.Routines;

namespace Engine.Content;

/// <summary>
/// An asset that loads in the background; a routine can wait for it. A worker decodes its file and all files that it refers
/// to. AssetLoader then finishes them on the main thread in small steps, so the request is done in a later frame.
/// </summary>
public sealed class AssetRequest : IRequest
{
    readonly AssetFile? _file;
    readonly List<AssetFile> _files = [];       // each comes after those that it refers to; the worker's until _decoding has ended
    readonly Task _decoding;
    int _finished;

    /// <summary>Without a file, the request ends without an asset.</summary>
    internal AssetRequest(AssetFile? file)
    {
        _file = file;
        var builtIn = Resources.Folder;
        _decoding = file == null || file.IsReady ? Task.CompletedTask : Task.Run(() => Decode(file, builtIn, [], depth: 1));
        AssetLoader.Add(this);
    }

    public bool IsDone { get; private set; }

    /// <summary>Null until it is done, and if there is no such asset.</summary>
    public EngineObject? Asset { get; private set; }

    internal bool IsDecoded => _decoding.IsCompleted;

    internal void WaitUntilDecoded() => _decoding.Wait();

    /// <summary>Files beyond the longest chain are left to AssetFile.Load.</summary>
    void Decode(AssetFile file, AssetFolder builtIn, HashSet<AssetFile> seen, int depth)
    {
        if (depth > AssetFile.LongestChain || !seen.Add(file) || file.DecodeAhead() is not { } decoded) return;
        if (file.Kind.Needs is { } type && file.Folder.Find(file.Path, type) is { } beside) Decode(beside, builtIn, seen, depth + 1);
        if (file.Kind.HasReferences && decoded is byte[] json)
        {
            // Only the reader knows which texts are references, so every text that names an asset counts as one.
            foreach (var text in DataFile.Texts(json))
                if (AssetReference.Find(text, typeof(EngineObject), file.Folder, builtIn, file) is { Kind.IsPlayedLater: false } other)
                    Decode(other, builtIn, seen, depth + 1);
        }
        _files.Add(file);
    }

    /// <summary>Does one small piece of the main thread's work: it makes one asset, or sends a strip of a picture to the GPU.</summary>
    internal void Step()
    {
        if (_finished == _files.Count)
        {
            IsDone = true;
            if (_file is { Folder.IsClosed: false } && (_files.Count == 0 || _file.Loaded.IsAlive())) Asset = _file.Load();
            return;
        }
        var file = _files[_finished++];
        if (file.Folder.IsClosed || _file!.Folder.IsClosed) file.TakeDecoded();
        else if (file.Load() is Texture texture && !texture.UploadStrip()) _finished--;
        else file.TakeDecoded();                // left over if a synchronous load came first
    }
}
