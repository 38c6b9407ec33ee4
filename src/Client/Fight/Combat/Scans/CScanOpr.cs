namespace ZorvGame;

/// <summary>
/// Visits the creatures of the zones that a shape touches: row by row, and within a zone heroes first. The order decides ties and the
/// order of hits. A scanner only collects, so scans never nest, and one of each kind serves all maps.
/// </summary>
abstract class CScanOpr<TScanOpr> where TScanOpr : struct
{
    /// <summary>Distances are rounded down, so a creature that counts may stand slightly beyond the reach.</summary>
    const long Slack = FixedMath.One / 64;

    /// <summary>The request of the running scan.</summary>
    protected TScanOpr mParams;

    /// <summary>The result of a scan that looks for one creature.</summary>
    protected CCreature? target;

    /// <summary>A subclass clears this to end the scan after the present zone.</summary>
    protected bool isContinueFind;

    public CCreature? Run(CMap map, in TScanOpr request)
    {
        mParams = request;
        isContinueFind = true;
        var (min, max) = init();
        int firstColumn = ZoneOf(min.x), lastColumn = ZoneOf(max.x), lastRow = ZoneOf(max.y);
        for (var row = ZoneOf(min.y); row <= lastRow && isContinueFind; row++)
        {
            for (var column = firstColumn; column <= lastColumn && isContinueFind; column++)
            {
                var zone = map.Zones[row * ZoneInfo.m_Width + column];
                if (zone.IsEmpty) continue;
                Visit(zone, EThingType.THINGCLASS_ACTOR);
                Visit(zone, EThingType.THINGCLASS_MONSTER);
            }
        }
        var found = target;
        mParams = default;
        target = null;
        return found;
    }

    /// <summary>Prepares the scan, and returns the corners of a box around its shape.</summary>
    protected abstract (Vector2d Min, Vector2d Max) init();

    /// <summary>Called for each living creature. Returning false skips the rest of its kind in this zone.</summary>
    protected abstract bool onFindObj(CCreature creature);

    protected static (Vector2d Min, Vector2d Max) BoxAround(Vector2d centre, long reach)
    {
        var corner = new Vector2d(reach + Slack, reach + Slack);
        return (centre - corner, centre + corner);
    }

    static int ZoneOf(long coordinate) => (int)Math.Clamp(coordinate / FixedMath.One / ZoneInfo.Side, 0, ZoneInfo.m_Width - 1);

    void Visit(CZone zone, EThingType kind)
    {
        foreach (var obj in zone.GetObjList(kind))
            if (!obj.IsDie() && !onFindObj((CCreature)obj)) return;
    }
}
