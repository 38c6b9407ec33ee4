namespace Client.Tools.Editors;

/// <summary>A cell's coordinates, or a size in cells.</summary>
readonly record struct Coord(int x, int y)
{
    public override string ToString() => FormattableString.Invariant($"{x}, {y}");
}
