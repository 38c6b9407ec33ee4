using Engine.Objects;

namespace Client.WorldMap.Fog.Bricks;

/// <summary>Some blocks that a patch looks for or leaves behind: its own list, or the mirror image of another pattern.</summary>
sealed class BrickPattern : Asset
{
    bool inited;

    public bool isMirror { get; set; }

    /// <summary>The width of the mirrored pattern, in blocks.</summary>
    public int targetWidth { get; set; } = 2;
    public BrickPattern? mirrorTarget { get; set; }
    public List<BrickData> datas { get; set; } = [];

    /// <summary>The blocks, once Init has run.</summary>
    public List<BrickGradual> childs { get; } = [];

    /// <summary>Throws a FormatException for a shape or a rotation that doesn't exist.</summary>
    public void Init()
    {
        if (inited) return;
        if (datas.Find(data => data.type is < 0 or > BrickTables.Clear || data.rotate is < 0 or > 3) is { } bad)
            throw new FormatException(
                $"the block at {bad.min} has type {bad.type} and rotate {bad.rotate}; types go from 0 to 4, rotations from 0 to 3");

        inited = true;
        if (isMirror && mirrorTarget != null)
        {
            mirrorTarget.Init();
            childs.AddRange([.. mirrorTarget.childs.Select(child => child.GetMirror(targetWidth))]);
        }
        else childs.AddRange(datas.Select(data => new BrickGradual(data.type, data.rotate, data.min)));
    }
}
