using Engine.Content;
using UserList = Client.Resources.Pools.BetterList<Engine.Objects.SceneObject?>;

namespace Client.Resources.Pools;

/// <summary>What a pool knows of one bundle. The pool keeps this when it releases the bundle, for the next time.</summary>
sealed class PooledBundle
{
    /// <summary>Null while the bundle is closed.</summary>
    public AssetBundle? Opened { get; set; }

    /// <summary>The manifest entry that the bundle's file had when it was last opened.</summary>
    public AssetInfo? File { get; set; }

    /// <summary>The scene objects that use the bundle. Null until a load has registered it, and again after its release.</summary>
    public UserList? Users { get; set; }

    /// <summary>The paths of the bundle's objects, as far as they have been asked for.</summary>
    public List<string> Objects { get; } = [];

    /// <summary>Whether the bundle is on the pool's white list, which no rule may release.</summary>
    public bool IsSpared { get; set; }
}
