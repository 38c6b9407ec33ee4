using static ZorvGame.FixedMath;

namespace ZorvGame;

/// <summary>Fixed-point geometry on the ground plane.</summary>
static class CAlgoFP
{
    /// <summary>0.001 in fixed point. It replaces the determinant of a move that runs along an edge.</summary>
    const long SmallestDeterminant = 65;

    /// <summary>-0.1 in fixed point. An edge that lies up to a tenth of a move behind its start still stops the move.</summary>
    const long JustBehind = -6553;

    /// <summary>The unit vector, or zero for a vector that is too short to have a direction.</summary>
    public static Vector2d CalcDir(Vector2d dir)
    {
        if (dir.Magnitude() == 0)
            return Vector2d.zero;
        dir.Normalize();
        return dir;
    }

    public static Vector2d CalcDir(Vector2d target, Vector2d source) => CalcDir(target - source);

    /// <summary>
    /// Whole degrees between a direction and the line from cur to tar. Rounding makes acute angles one degree smaller and obtuse
    /// ones one degree larger; straight behind is 360.
    /// </summary>
    public static int angle(Vector2d cur, Vector2d tar, long dirX, long dirY)
    {
        var line = tar - cur;
        var lengths = Sqrt(Mul(Mul(dirX, dirX) + Mul(dirY, dirY), Mul(line.x, line.x) + Mul(line.y, line.y)));
        if (lengths == 0)
            return 0;
        var cosine = Div(Mul(dirX, line.x) + Mul(dirY, line.y), lengths);
        if (cosine >= One)
            return 0;
        if (cosine <= -One)
            return 360;
        var acute = ToInt(Trig.Rad2Deg(Trig.ASin(Trig.CosToSin(cosine))));
        return cosine >= 0 ? acute : 180 - acute;
    }

    /// <summary>Whether a point lies in a triangle, edges included. Three corners on one line contain every point.</summary>
    public static bool isContain(Vector2d p1, Vector2d p2, Vector2d p3, Vector2d pos)
    {
        var outside = -Side(p1, p2, p3);
        return outside == 0 || (Side(p1, p2, pos) != outside && Side(p2, p3, pos) != outside && Side(p3, p1, pos) != outside);
    }

    /// <summary>Whether the move from pos by dir crosses an edge of a quadrilateral; edge is the one that it meets first.</summary>
    public static bool isCollision(Vector2d p1, Vector2d p2, Vector2d p3, Vector2d p4, Vector2d pos, Vector2d dir, out Vector2d edge)
    {
        ReadOnlySpan<Vector2d> corners = [p1, p2, p3, p4, p1];
        var nearest = One;
        edge = Vector2d.zero;
        for (var i = 0; i < 4; i++)
        {
            Vector2d side = corners[i + 1] - corners[i], offset = pos - corners[i];
            var determinant = Mul(side.x, -dir.y) - Mul(-dir.x, side.y);
            if (Abs(determinant) < SmallestDeterminant)
                determinant = SmallestDeterminant;
            var alongMove = Div(Mul(side.x, offset.y) - Mul(offset.x, side.y), determinant);
            if (alongMove is >= JustBehind and < 0)
                alongMove = 0;
            if (alongMove < 0 || alongMove >= nearest)
                continue;
            var alongSide = Div(Mul(offset.x, -dir.y) - Mul(-dir.x, offset.y), determinant);
            if (alongSide is >= 0 and <= One)
            {
                nearest = alongMove;
                edge = side;
            }
        }
        return nearest < One;
    }

    /// <summary>The direction after bouncing off a barrier.</summary>
    public static void caclCollisionDir(Vector2d dir, Vector2d barrierDir, out Vector2d outDir)
    {
        var length = barrierDir.Magnitude();
        var along = new Vector2d(Create(barrierDir.x, length), Create(barrierDir.y, length));
        var share = -(Mul(dir.x, along.x) + Mul(dir.y, along.y));
        outDir = -dir - along * share * 2;
    }

    /// <summary>The direction of sliding along a barrier.</summary>
    public static void caclCollisionDirMove(Vector2d dir, Vector2d barrierDir, out Vector2d outDir) =>
        outDir = dir.Dot(barrierDir) >= 0 ? barrierDir : -barrierDir;

    /// <summary>1 if the point lies left of the line from a to b, -1 if right, 0 if on it. Unshifted, so nothing is rounded.</summary>
    static int Side(Vector2d a, Vector2d b, Vector2d point) => Math.Sign((b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x));
}
