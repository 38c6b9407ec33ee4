namespace ZorvGame;

/// <summary>A map's height grid. Its bytes are int32 values: half the width, half the height, then each cell in hundredths.</summary>
sealed class CHeightBlock
{
    int[] m_world = [];

    public int mWidth { get; private set; }
    public int mHeight { get; private set; }

    /// <summary>False if a size is negative or the data is shorter than it says; the grid then stays as it was.</summary>
    public bool Load(JGameStream stream)
    {
        if (stream.GetRest() < 2 * sizeof(int)) return false;
        long halfWidth = stream.ReadInt(), halfHeight = stream.ReadInt();
        if (halfWidth < 0 || halfHeight < 0 || stream.GetRest() / (4 * sizeof(int)) < halfWidth * halfHeight) return false;
        m_world = new int[4 * halfWidth * halfHeight];
        (mWidth, mHeight) = m_world.Length == 0 ? (0, 0) : ((int)halfWidth * 2, (int)halfHeight * 2);
        for (var cell = 0; cell < m_world.Length; cell++) m_world[cell] = stream.ReadInt();
        return true;
    }

    /// <summary>0 outside the grid. In a grid that is wider than it is high, the far cells lie outside its data and are 0 too.</summary>
    public float GetHeight(int x, int y)
    {
        var cell = (long)x * mWidth + y;
        return (uint)x < (uint)mWidth && (uint)y < (uint)mHeight && cell < m_world.Length ? m_world[cell] / 100f : 0;
    }
}
