using Engine.Objects;

namespace Client.WorldMap.Fog.Bricks;

/// <summary>All patches of a block fog, in the order in which they are tried.</summary>
sealed class BrickPatchManager : Asset
{
    /// <summary>Setting checks the patches, so a bad file is refused when it is read.</summary>
    public List<BrickPatchInfo> patchInfos
    {
        get;
        set
        {
            foreach (var info in value) info.Init();
            field = value;
        }
    } = [];
}
