using Client.City.Ground;

namespace Client.Tools.Editors;

/// <summary>
/// A way to write a cell's coordinates as one number. A negative coordinate n is first turned into its head number, HeadOffset - n.
/// </summary>
readonly record struct CellIds(int XOffset, int HeadOffset)
{
    public static CellIds Squares => new(CityCellMgr.m_grid_id_x_offset, CityCellMgr.m_grid_id_head_offset);
    public static CellIds Hexagons => new(1000, 100);

    public int NormalToHeadNum(int normal_num) => normal_num >= 0 ? normal_num : HeadOffset - normal_num;

    public int HeadNumToNormal(int head_num) => head_num < HeadOffset ? head_num : HeadOffset - head_num;

    public int Encode(Coord cell) => NormalToHeadNum(cell.x) * XOffset + NormalToHeadNum(cell.y);

    public Coord Decode(int id) => new(HeadNumToNormal(id / XOffset), HeadNumToNormal(id % XOffset));
}
