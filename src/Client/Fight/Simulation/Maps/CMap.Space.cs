using System.Numerics;

namespace ZorvGame;

// Where one may stand and walk, and who is near a point.
partial class CMap
{
    /// <summary>The logic and the presentation measure in different units. Multiply a world length by this to get a logic length.</summary>
    public const float UnitsPerWorldUnit = 2;

    /// <summary>A barrier whose centre is farther from a point than this doesn't block it.</summary>
    const long lenDistance = 40 * FixedMath.One;
    const int RingCount = 64;

    /// <summary>How far FreePosNear looks, in rings.</summary>
    const int NearRings = 16;
    const int RandomTries = 10;

    public readonly CStaticBlock m_StaticBlock = new();
    public readonly CHeightBlock m_heightBlock = new();

    readonly List<CObject> m_listBarrier = [];
    readonly CZone[] m_Zone = [.. Enumerable.Range(0, ZoneInfo.m_Size).Select(static _ => new CZone())];

    public IReadOnlyList<CObject> Barriers => m_listBarrier;

    /// <summary>By zone id.</summary>
    public ReadOnlySpan<CZone> Zones => m_Zone;

    public static Vector2d WorldPosToLogic(Vector3 world) => new(world.X * UnitsPerWorldUnit, world.Z * UnitsPerWorldUnit);

    public static int CalcZoneId(Vector2d pos) => CalcZoneId(pos.x, pos.y);

    public static int CalcZoneId(long x, long y) =>
        FixedMath.ToInt(x / ZoneInfo.Side) + FixedMath.ToInt(y / ZoneInfo.Side) * ZoneInfo.m_Width;

    /// <summary>The zones of the map that lie at most depth zones from the given one.</summary>
    public static ZoneRect GetRectInRadius(int depth, int zoneId)
    {
        int column = zoneId % ZoneInfo.m_Width, row = zoneId / ZoneInfo.m_Width, reach = Math.Max(depth, 0);
        return new ZoneRect(
            Math.Max(column - reach, 0), Math.Max(row - reach, 0),
            Math.Min(column + reach, ZoneInfo.m_Width - 1), Math.Min(row + reach, ZoneInfo.m_Height - 1));
    }

    /// <summary>
    /// The point on the ground, which the height grid raises. It is for the presentation alone: the logic knows no heights.
    /// </summary>
    public virtual Vector3 ToWorldPos(Vector2d pos) =>
        ToWorldWay(pos) + new Vector3(0, GetBlockHeight(FixedMath.ToInt(pos.x), FixedMath.ToInt(pos.y)), 0);

    /// <summary>A direction or a way over the ground, which has no height.</summary>
    public static Vector3 ToWorldWay(Vector2d way) => way.ToVector3() / UnitsPerWorldUnit;

    public float GetBlockHeight(int x, int y) => m_heightBlock.GetHeight(x, y);

    /// <summary>Null, with a log line, for an id outside the map.</summary>
    public CZone? GetZone(int zoneId)
    {
        if ((uint)zoneId < ZoneInfo.m_Size) return m_Zone[zoneId];
        BattleLog.Info($"超出范围的zoneId：{zoneId}");
        return null;
    }

    /// <summary>Makes an object's rectangle block the way, or frees it again.</summary>
    public void SetPropBarrier(CObject obj, bool state)
    {
        if (state) m_listBarrier.Add(obj);
        else m_listBarrier.Remove(obj);
    }

    /// <summary>Whether a creature may stand at a point.</summary>
    public bool IsCanGo(Vector2d pos)
    {
        foreach (var barrier in m_listBarrier)
            if (Covers(barrier, pos, pos)) return false;
        return !m_StaticBlock.Isblock(pos.x, pos.y);
    }

    /// <summary>
    /// Whether a creature may take a step. If a barrier stops it, slideDir is that barrier's edge, pointing along the move; if a
    /// blocked cell does, it is zero. A creature that stands inside a barrier may walk out.
    /// </summary>
    public bool IsCanGo(Vector2d dir, Vector2d curPos, Vector2d nextPos, out Vector2d slideDir, long moveDistance)
    {
        if (!MeetsBarrier(curPos, nextPos, dir, moveDistance, out slideDir)) return !m_StaticBlock.Isblock(nextPos.x, nextPos.y);
        CAlgoFP.caclCollisionDirMove(dir, slideDir, out slideDir);
        return false;
    }

    /// <summary>The same test, for something that bounces off a barrier instead of sliding along it.</summary>
    public bool IsCanGoBack(Vector2d dir, Vector2d curPos, Vector2d nextPos, out Vector2d bounceDir, long moveDistance)
    {
        if (!MeetsBarrier(curPos, nextPos, dir, moveDistance, out bounceDir)) return !m_StaticBlock.Isblock(nextPos.x, nextPos.y);
        CAlgoFP.caclCollisionDir(dir, bounceDir, out bounceDir);
        return false;
    }

    /// <summary>The nearest point where a creature may stand; the point itself if that is free, or if all around is blocked.</summary>
    public Vector2d FreePosNear(Vector2d pos)
    {
        FindEmptyPos(ref pos, NearRings);
        return pos;
    }

    /// <summary>Moves pos to the nearest free point on the square rings around it, up to but not including ring depth.</summary>
    public bool FindEmptyPos(ref Vector2d pos, int depth)
    {
        if (IsCanGo(pos)) return true;
        for (var ring = 1; ring < depth && ring <= RingCount; ring++)
        {
            for (var i = 0; i < 8 * ring; i++)
            {
                var candidate = pos + RingOffset(ring, i);
                if (!IsCanGo(candidate)) continue;
                pos = candidate;
                return true;
            }
        }
        return false;
    }

    /// <summary>
    /// Moves pos back against a direction, by the first of the gaps that ends on a free point. False, and pos stays, if none does.
    /// </summary>
    public bool FindFreePosBefore(ref Vector2d pos, Vector2d dir, ReadOnlySpan<int> gaps)
    {
        foreach (var gap in gaps)
        {
            if (!IsCanGo(pos - dir * gap)) continue;
            pos -= dir * gap;
            return true;
        }
        return false;
    }

    /// <summary>
    /// Moves pos to a random free point, by whole units from -depth to depth - 1. Without fspRandom the point differs between
    /// machines, which only the presentation may allow.
    /// </summary>
    public bool findRandomPos(ref Vector2d pos, int depth, bool fspRandom = true)
    {
        var corner = pos - new Vector2d(depth, depth);
        if (depth < 1) BattleLog.Warning("_depth不能为0, may cause DivideByZeroException");
        var range = 2 * Math.Max(depth, 1);
        for (var attempt = 0; attempt < RandomTries; attempt++)
        {
            var candidate = corner + new Vector2d(Draw(RandomTag.PositionX), Draw(RandomTag.PositionY));
            if (!IsCanGo(candidate)) continue;
            pos = candidate;
            return true;
        }
        return false;

        int Draw(int tag) => fspRandom ? ServerManager.GetRand(0, range, tag) : ServerManager.m_clientRand.Next(range);
    }

    static bool Covers(CObject barrier, Vector2d from, Vector2d point) =>
        Vector2d.Distance(barrier.m_curPos, from) <= lenDistance && barrier.IsContain(point);

    /// <summary>A ring has eight runs: four that start on the axes, then four that start in the corners.</summary>
    static Vector2d RingOffset(int ring, int index)
    {
        int along = index % ring, rest = ring - along;
        return (index / ring) switch
        {
            0 => new Vector2d(along, ring),
            1 => new Vector2d(ring, -along),
            2 => new Vector2d(-along, -ring),
            3 => new Vector2d(-ring, along),
            4 => new Vector2d(ring, rest),
            5 => new Vector2d(rest, -ring),
            6 => new Vector2d(-ring, -rest),
            _ => new Vector2d(-rest, ring),
        };
    }

    /// <summary>
    /// Rounding can make a slide meet the very edge along which it leads. That doesn't count, or the creature would stand there for ever.
    /// </summary>
    static bool Follows(Vector2d dir, Vector2d edge)
    {
        CAlgoFP.caclCollisionDirMove(dir, edge, out var slideDir);
        return CAlgoFP.CalcDir(slideDir) == dir;
    }

    bool MeetsBarrier(Vector2d curPos, Vector2d nextPos, Vector2d dir, long moveDistance, out Vector2d edge)
    {
        foreach (var barrier in m_listBarrier)
            if (Covers(barrier, curPos, nextPos) && barrier.IsCollision(curPos, dir * moveDistance, out edge) && !Follows(dir, edge))
                return true;
        edge = Vector2d.zero;
        return false;
    }
}
