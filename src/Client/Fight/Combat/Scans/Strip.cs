namespace ZorvGame;

/// <summary>A rectangle that lies along a direction. Its corners are back left, back right, front left and front right.</summary>
readonly record struct Strip(Vector2d pos1, Vector2d pos2, Vector2d pos3, Vector2d pos4)
{
    public Vector2d Min => new(FixedMath.Min(pos1.x, pos2.x, pos3.x, pos4.x), FixedMath.Min(pos1.y, pos2.y, pos3.y, pos4.y));

    public Vector2d Max => new(FixedMath.Max(pos1.x, pos2.x, pos3.x, pos4.x), FixedMath.Max(pos1.y, pos2.y, pos3.y, pos4.y));

    public static Strip Between(Vector2d back, Vector2d front, Vector2d dir, long halfWidth)
    {
        var left = new Vector2d(-dir.y, dir.x) * halfWidth;
        return new Strip(back + left, back - left, front + left, front - left);
    }

    /// <summary>As a triangle, only the first three corners count.</summary>
    public bool Contains(Vector2d pos, bool isTriangle = false) =>
        CAlgoFP.isContain(pos1, pos2, pos3, pos) || (!isTriangle && CAlgoFP.isContain(pos2, pos3, pos4, pos));
}
