/*
 * Draws the skill side of the battle plot for OnPopulateMesh, which calls DrawScans before the
 * creatures, DrawConditions within each living creature and DrawSkillObjects last. Objects and
 * conditions are read afresh from the logic at each redraw. A scan is a momentary event, so a
 * callback on the map records its shape, colour and time, and the record fades out over the
 * following redraws.
 */
using System.Numerics;
using Engine;
using Engine.Frames;
using ZorvGame;
using static Samples.PlotPen;

namespace Samples;

// What skills add to the plot: the shapes of area scans, skill objects, energy, shields, and a mark for each lasting impact.
sealed partial class BattlePlot
{
    const float ScanSeconds = 0.5f;
    const int ArcCorners = 40;

    static readonly Color s_energy = Rgb(0xf5b942), s_shield = Rgb(0x9fe8ff), s_harm = Rgb(0xff8a3d), s_stun = Rgb(0xe0a3ff);

    readonly List<(Vector2[] Corners, Color Color, double Since)> _scans = [];
    CMap? _watched;

    /// <summary>
    /// A missing creature gets the colour of the other side.
    /// </summary>
    static Color SideColor(CCreature? creature) => creature?.getCampId() == CCreature.PlayerSide ? Rgb(0xbfdcff) : Rgb(0xffa08f);

    /// <summary>Clockwise. A sector starts at its tip.</summary>
    static Vector2[] ShapeOf(TScanAeSkill scan)
    {
        if (scan.angle == TScanAeSkill.RectangleAngle)
        {
            var (backLeft, backRight, frontLeft, frontRight) = scan.Rectangle;
            // The corners go round the edge, so that neighbours in the array are neighbours in the
            // shape.
            return [backLeft.ToVector2(), frontLeft.ToVector2(), frontRight.ToVector2(), backRight.ToVector2()];
        }
        // The angle is half the opening: 30 gives a sector of 60 degrees. Below 1, or above the
        // rectangle's value, the shape is a full circle.
        var isSector = scan.angle is >= 1 and < TScanAeSkill.RectangleAngle;
        var centre = scan.pos.ToVector2();
        var facing = scan.me.m_dirPos.ToVector2();
        var opening = isSector ? float.DegreesToRadians(2 * scan.angle) : MathF.Tau;
        // X comes before Y, so the angle counts clockwise from the Y axis, which matches the sine
        // for X and cosine for Y below.
        var first = MathF.Atan2(facing.X, facing.Y) - opening / 2;
        // A sector needs both ends of its arc, 41 points plus the tip. A circle takes 40, as the
        // next would repeat the first.
        var arc = Enumerable.Range(0, isSector ? ArcCorners + 1 : ArcCorners)
            .Select(i => first + opening * i / ArcCorners)
            .Select(angle => centre + new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * FixedMath.ToFloat(scan.Reach));
        return [.. isSector ? arc.Prepend(centre) : arc];
    }

    void DrawSkillObjects(PlotPen pen)
    {
        foreach (var obj in CSkillObjectMgr.All())
        {
            if (!obj.IsCanFly(PlainBattle.Frame) || !IsInView(obj)) continue;
            var pos = obj.m_curPos.ToVector2();
            var color = SideColor(obj.GetOwner());
            if (obj is CSkillObjectFlyDelay { m_isContinue: true })
            {
                pen.Ring(pos, (BattleTables.Skill(obj.m_skillId)?.Radius ?? 0) + 1, 0.12f, color);
                pen.Dot(pos, 0.25f, color);
            }
            else if (obj is CSkillObjectFly or CSkillObjectFlyReach)
            {
                pen.Line(pos - obj.m_dirPos.ToVector2() * 2, pos, 0.22f, color.WithAlpha(0.6f));
                pen.Dot(pos, 0.42f, color);
            }
        }
    }

    /// <summary>Energy lies above the health bar, a shield is a ring, and the marks stand in a row below.</summary>
    static void DrawConditions(PlotPen pen, CCreature creature, Vector2 pos, float radius)
    {
        // The check also keeps the division below from a maximum of zero.
        if (creature.GetEnergyMax() > 0)
            pen.Bar(pos + new Vector2(0, radius + 2.3f), new Vector2(radius * 2.4f, 0.28f),
                (float)creature.GetEnergy() / creature.GetEnergyMax(), s_energy);
        if (creature.IsOwnShieldImpact() || creature.GetPropNum(CreatureProp.CREATURE_SHIELD) > 0)
            pen.Ring(pos, radius + 0.75f, 0.25f, s_shield);

        var impacts = creature.ImpactGetImpactList();
        for (var i = 0; i < impacts.Count; i++)
        {
            // Centres the row under the creature: three marks lie at -1, 0 and 1, two at -0.5 and
            // 0.5.
            var mark = pos + new Vector2(i - (impacts.Count - 1) / 2f, -radius - 1.4f);
            pen.Dot(mark, 0.52f, s_wall);
            pen.Dot(mark, 0.38f, impacts[i].GetLogic() switch
            {
                DamageLogic => s_harm,
                StateLogic => s_stun,
                CImpact120 or CImpact020 => s_health,
                CImpact121 or CImpact021 => s_shield,
                _ => s_light,
            });
        }
    }

    void DrawScans(PlotPen pen, CMap map)
    {
        // A new battle brings another map, which needs its own callback, and scans of the old one
        // must not show on it.
        if (_watched != map)
        {
            _watched = map;
            _scans.Clear();
            map.AreaScanned = scan => _scans.Add((ShapeOf(scan), SideColor(scan.me), Clock.UnscaledTime));
        }
        // Expired scans go first, so the strength below never falls under zero. After 0.25 seconds
        // it is 0.5.
        _scans.RemoveAll(static scan => Clock.UnscaledTime - scan.Since > ScanSeconds);
        foreach (var (corners, color, since) in _scans)
        {
            var strength = 1 - (float)(Clock.UnscaledTime - since) / ScanSeconds;
            pen.Fill(corners, color.WithAlpha(0.45f * strength));
        }
    }
}
