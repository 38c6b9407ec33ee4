using Engine.Frames;
using Engine.Routines;

namespace Engine.Content;

/// <summary>
/// A bundle that was opened for a caller who wants to wait for it. Opening is quick, so it has happened already, and has
/// thrown if the file is damaged. The request only counts as done from the next frame on.
/// </summary>
public sealed class BundleRequest(AssetBundle bundle) : IRequest
{
    readonly long _frame = Clock.Frame;

    public bool IsDone => Clock.Frame > _frame;

    /// <summary>From 0 to 1.</summary>
    public float Progress => IsDone ? 1 : 0;

    /// <summary>Also there before the request is done, so that whoever gives up waiting can unload it.</summary>
    public AssetBundle Bundle => bundle;
}
