using static Client.WorldMap.Fog.Bricks.BrickTables;

namespace Client.WorldMap.Fog.Bricks;

/// <summary>A block of 4 by 4 cells that shows one of the shapes of BrickTables, turned by quarters.</summary>
/// <param name="gridPos">The position in blocks.</param>
readonly record struct BrickGradual(int type, int rotate, (int X, int Y) gridPos)
{
    public const int width = 4;

    /// <summary>The block's first cell.</summary>
    public (int X, int Y) minPos => (gridPos.X * width, gridPos.Y * width);

    public int imageType => brickImageType[type];

    public int GetRelativeIndex((int X, int Y) pos) =>
        brickGridIndexToRelativeIndex[imageType][rotate][(pos.Y - minPos.Y) * width + pos.X - minPos.X];

    public bool IsPosVisible(int relativeIndex) => brickRelativeIndexToVisible[type].Contains(relativeIndex);

    /// <summary>Where a cell lies in the shape's image, as the shader needs it.</summary>
    public (int X, int Y) GetShaderGradualOffset((int X, int Y) searchPos)
    {
        var start = brickShaderGradualStart[imageType][rotate];
        var cof = brickShaderGradualCof[imageType][rotate];
        return (start.X - (searchPos.X - minPos.X) * cof.X, start.Y - (searchPos.Y - minPos.Y) * cof.Y);
    }

    /// <summary>The block mirrored in x, within a pattern that is this many blocks wide.</summary>
    public BrickGradual GetMirror(int width) => new(type, brickMirrorImageRotate[imageType][rotate], (width - 1 - gridPos.X, gridPos.Y));

    /// <summary>Shifts a pattern's block, turns it by quarters and places it relative to this one.</summary>
    public BrickGradual TransferBrickFromPatternToReal(int moveDir, BrickGradual input, (int X, int Y) relativeOffset)
    {
        var x = input.gridPos.X + relativeOffset.X;
        var y = input.gridPos.Y + relativeOffset.Y;
        var (first, second) = matrics[moveDir];
        return new BrickGradual(input.type, (moveDir + input.rotate) % 4,
            (gridPos.X + first.X * x + first.Y * y, gridPos.Y + second.X * x + second.Y * y));
    }

    /// <summary>Stores the block in the grid, and adds its cells to the changes.</summary>
    public void Apply(BrickGradual[][] bricks, HashSet<(int X, int Y)> changes)
    {
        bricks[gridPos.X][gridPos.Y] = this;
        for (var i = 0; i < width; i++)
            for (var j = 0; j < width; j++) changes.Add((minPos.X + i, minPos.Y + j));
    }

    /// <summary>
    /// Applies the first patch whose condition holds around this block, and tells whether there was one. A patch must lie inside the grid.
    /// </summary>
    public bool CheckBrickPattern(int relativeIndex, List<BrickPatch> patches, BrickGradual[][] bricks, HashSet<(int X, int Y)> changes)
    {
        foreach (var patch in patches)
        {
            var direction = (triggerDefaultMoveDir[(type, relativeIndex)] + rotate + patch.relativeDir % 4) % 4;
            if (!Fits(patch.condition, direction, patch.relativeOffset, bricks, mustMatch: true)
                || !Fits(patch.result, direction, patch.relativeOffset, bricks, mustMatch: false)) continue;
            foreach (var child in patch.result.childs)
                TransferBrickFromPatternToReal(direction, child, patch.relativeOffset).Apply(bricks, changes);
            return true;
        }
        return false;
    }

    /// <summary>Wholly fogged and wholly clear blocks look the same in every rotation.</summary>
    public bool Equals(BrickGradual other) => type == other.type && gridPos == other.gridPos
        && (rotate == other.rotate || type is Fogged or Clear);

    public override int GetHashCode() => HashCode.Combine(type, gridPos);

    public override string ToString() => $"({type} {rotate} {gridPos})";

    bool Fits(BrickPattern pattern, int direction, (int X, int Y) offset, BrickGradual[][] bricks, bool mustMatch)
    {
        foreach (var child in pattern.childs)
        {
            var placed = TransferBrickFromPatternToReal(direction, child, offset);
            var (x, y) = placed.gridPos;
            if ((uint)x >= (uint)bricks.Length || (uint)y >= (uint)bricks[x].Length || (mustMatch && placed != bricks[x][y])) return false;
        }
        return true;
    }
}
