namespace ZorvGame;

/// <summary>The zones of a map: a square grid that starts at the origin. A zone's id is its column plus its row times the width.</summary>
static class ZoneInfo
{
    public const int m_Width = 26;
    public const int m_Height = 26;
    public const int m_Size = m_Width * m_Height;

    /// <summary>The side of a zone in logic units.</summary>
    public const int Side = 10;
}
