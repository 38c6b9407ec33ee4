using static ZorvGame.FixedMath;

namespace ZorvGame;

/// <summary>Shares 32 directions out among a hero's attackers, so that they don't stand on one spot.</summary>
sealed class CAvoidOverlap
{
    public const int MAX_FRACTION = 32;

    /// <summary>The angle of one slot, in fixed-point radians.</summary>
    public const long RAD_STEP = TwoPi / MAX_FRACTION;

    const int MAX_USEDTIMES = 255;
    const long FAR_MONSTER_LENGTH_FIXED = 10 * One;

    // How many attackers hold each slot. Near and far requests don't see each other.
    readonly int[] mIsUsed = new int[MAX_FRACTION], mIsUsedFar = new int[MAX_FRACTION];

    readonly Dictionary<int, int> m_MonsterObjID2UsedID = [];

    /// <summary>The first slot at or beyond an angle.</summary>
    public static int getIndex(long angle)
    {
        var slot = (Math.Max(angle, 0) + RAD_STEP - 1) / RAD_STEP;
        return slot < MAX_FRACTION ? (int)slot : 0;
    }

    /// <summary>In whole degrees.</summary>
    public static int IndexToAngleFixed(int slot) => ToInt(Trig.Rad2Deg(slot * RAD_STEP));

    public int GetDirCount(int slot, bool bFar)
    {
        if ((uint)slot >= MAX_FRACTION) return 0;
        return bFar ? mIsUsedFar[slot] : mIsUsed[slot];
    }

    /// <summary>
    /// Returns a point maxDist from the centre, in the least used direction that roughly points at toward. If the direction must be
    /// shared, the point moves closer by a random amount. The requester first gives back the slot that he held.
    /// </summary>
    public Vector2d getDirPos(Vector2d centre, Vector2d toward, long minDist, long maxDist, int requesterId, GameServerManager battle)
    {
        var counts = maxDist > FAR_MONSTER_LENGTH_FIXED ? mIsUsedFar : mIsUsed;
        if (m_MonsterObjID2UsedID.Remove(requesterId, out var held)) counts[held]--;
        var distance = Vector2d.Distance(toward, centre);
        if (distance * 1000 < One) return centre;

        var angle = Trig.ASin(ClampOne(Div(toward.y - centre.y, distance)));
        if (toward.x < centre.x) angle = Pi - angle;
        if (angle < 0) angle += TwoPi;
        long from = angle - RAD_STEP, to = angle + RAD_STEP;
        var slot = getBestPos(getIndex(from <= 0 ? from + TwoPi : from), getIndex(to > TwoPi ? to - TwoPi : to), counts);
        m_MonsterObjID2UsedID[requesterId] = slot;

        var dir = Vector2d.CreateRotation(IndexToAngleFixed(slot));
        return centre + new Vector2d(Mul(Reach(), dir.x), Mul(Reach(), dir.y));

        long Reach() => counts[slot] < 2 ? maxDist : maxDist - Create(battle.GetRand(0, ToInt(maxDist - minDist), RandomTag.General));
    }

    /// <summary>Takes a slot of an arc. An arc across the angle 0 is searched in two halves.</summary>
    static int getBestPos(int start, int end, int[] counts)
    {
        var middle = (start + (end > start ? end - start : end - start + MAX_FRACTION) / 2) % MAX_FRACTION;
        if (end >= start) return getMinIndex(start, end, middle, counts);
        int low = getMinIndex(0, end, middle, counts), high = getMinIndex(start, MAX_FRACTION - 1, middle, counts);
        var (kept, returned) = counts[low] > counts[high] ? (high, low) : (low, high);
        counts[returned]--;
        return kept;
    }

    /// <summary>Takes the least used slot. The candidate wins ties, then every second slot from the start, then the others.</summary>
    static int getMinIndex(int start, int end, int candidate, int[] counts)
    {
        for (var pass = 0; pass < 2; pass++)
            for (var slot = start + pass; slot <= end; slot += 2)
                if (counts[slot] < counts[candidate]) candidate = slot;
        counts[candidate]++;
        if (counts[candidate] >= MAX_USEDTIMES) counts[candidate] = 0;
        return candidate;
    }
}
