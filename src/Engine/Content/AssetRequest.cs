using Engine.Objects;
using Engine.Routines;

namespace Engine.Content;

/// <summary>An asset on its way; a routine can wait for it.</summary>
public sealed class AssetRequest : IRequest
{
    internal AssetRequest(string path, Type type)
    {
        Path = path;
        Type = type;
    }

    internal string Path { get; }
    internal Type Type { get; }

    public bool IsDone { get; private set; }

    /// <summary>Null until it is done, and if there is no such asset.</summary>
    public EngineObject? Asset { get; private set; }

    internal void Finish(EngineObject? asset)
    {
        Asset = asset;
        IsDone = true;
    }
}
