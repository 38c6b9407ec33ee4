namespace Client.Common;

/// <summary>A cell position in a grid.</summary>
struct Coord(int x, int y)
{
    public int m_x = x, m_y = y;

    public Coord(Coord other) : this(other.m_x, other.m_y) { }
}
