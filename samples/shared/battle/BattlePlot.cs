/*
 * Rebuilds a flat picture of the running battle as one mesh in each frame. LateStep marks the mesh
 * as outdated, and OnPopulateMesh then reads the logic's current state and draws it through a
 * PlotPen, which gets the centre and scale for turning logic units into pixels. The order of the
 * drawing calls is the order of the layers, from the ground up to the skill objects. Apart from
 * the scans and their map, nothing of the battle is kept between redraws.
 */
using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Meshes;
using ZorvGame;
using static Samples.PlotPen;

namespace Samples;

/// <summary>Shows the main battle from above, straight from the logic's state: walls, areas, barriers, creatures and skills.</summary>
sealed partial class BattlePlot : Graphic
{
    const float Radius = 1.05f;

    static readonly Color s_ground = Rgb(0x55784a), s_wall = Rgb(0x27382f), s_zoneLine = Rgb(0xffffff, 0.06f);
    static readonly Color s_area = Rgb(0xf5b942), s_barrier = Rgb(0xc9a66b), s_barrierRim = Rgb(0x7a5236);
    static readonly Color s_hero = Rgb(0x5c9cf5), s_enemy = Rgb(0xe5584c), s_neutral = Rgb(0x9aa3ab), s_light = Rgb(0xf4efe3),
        s_health = Rgb(0x7fe08c);

    /// <summary>The logic position in the middle of the plot.</summary>
    [Setting] public Vector2 Centre { get; set; } = new(64, 64);

    /// <summary>How many logic units the plot is wide and high.</summary>
    [Setting] public int Span { get; set; } = 104;

    /// <summary>For a scene to draw more: above the ground and below the creatures.</summary>
    public event Action<PlotPen>? Drawing;

    /// <summary>
    /// Taken from the width alone: 520 pixels over a span of 104 make 5 pixels per unit.
    /// </summary>
    float PixelsPerUnit => RectTransform.Rect.Width / Span;

    /// <summary>Where a logic position lies, from the middle of the plot's rectangle.</summary>
    public Vector2 ToPixels(Vector2 point) => (point - Centre) * PixelsPerUnit;

    /// <summary>Moves the plot, by whole units, so that a point stays within its middle half.</summary>
    public void KeepInView(Vector2 point) =>
        Centre = Vector2.Round(Vector2.Clamp(Centre, point - new Vector2(Span / 4), point + new Vector2(Span / 4)));

    /// <summary>
    /// The battle changes without telling this graphic, so it asks for a new mesh every frame.
    /// </summary>
    protected override void LateStep() => SetVerticesDirty();

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        // Without a map there is no battle to show, and the mesh stays empty.
        if (CMapMgr.Get() is not { } map) return;
        var pen = new PlotPen(mesh, Centre, PixelsPerUnit);
        DrawGround(pen, map.m_StaticBlock);
        foreach (var area in CMapAreaObjMgr.GetAreaObjDic().Values)
            DrawRectangle(pen, area, s_area.WithAlpha(area.IsShow ? 0.45f : 0.15f), s_area);
        foreach (var barrier in map.Barriers)
            DrawRectangle(pen, barrier, barrier.IsBarrierSkill() ? s_shield.WithAlpha(0.5f) : s_barrier, s_barrierRim);
        DrawScans(pen, map);
        Drawing?.Invoke(pen);
        // Monsters that are barriers are skipped here, since they would get a creature's dot and
        // health bar.
        foreach (var monster in CMonsterMgr.All())
            if (!monster.IsBarrier() && IsInView(monster)) DrawCreature(pen, monster);
        foreach (var hero in CPlayerMgr.All())
            if (IsInView(hero)) DrawCreature(pen, hero);
        DrawSkillObjects(pen);
    }

    static void DrawRectangle(PlotPen pen, CObject obj, Color fill, Color rim)
    {
        // The order 1, 3, 4, 2 walks round the edge; in the order of their numbers the outline
        // would cross itself.
        ReadOnlySpan<Vector2> corners = [obj.m_pos1.ToVector2(), obj.m_pos3.ToVector2(), obj.m_pos4.ToVector2(), obj.m_pos2.ToVector2()];
        pen.Fill(corners, fill);
        pen.Outline(corners, 0.3f, rim);
    }

    static void DrawCreature(PlotPen pen, CCreature creature)
    {
        var pos = creature.m_curPos.ToVector2();
        var radius = creature.IsBoss() ? 2 * Radius : Radius;
        var color = creature.getCampId() switch { CCreature.PlayerSide => s_hero, CCreature.NoSide => s_neutral, _ => s_enemy };
        // A dead creature leaves just a faint dot, without direction, health or conditions.
        if (creature.IsDie())
        {
            pen.Dot(pos, radius, s_wall.WithAlpha(0.6f));
            return;
        }
        // This larger dot goes first, so that what the next one leaves uncovered forms a rim,
        // wider and lighter for a master.
        pen.Dot(pos, radius + (creature.IsMaster() ? 0.4f : 0.2f), creature.IsMaster() ? s_light : s_wall);
        pen.Dot(pos, radius, color);
        pen.Line(pos, pos + creature.m_dirPos.ToVector2() * (radius + 1), 0.3f, s_light);
        // The energy bar in DrawConditions sits 0.6 units higher; moving one means checking the
        // other.
        pen.Bar(pos + new Vector2(0, radius + 1.7f), new Vector2(radius * 2.4f, 0.45f), FixedMath.ToFloat(creature.GetHPPct()), s_health);
        DrawConditions(pen, creature, pos, radius);
    }

    /// <summary>
    /// The pattern always matches and just names the distance. The test is a square, not a circle:
    /// with a span of 104, either axis may be less than 50.95 units away.
    /// </summary>
    bool IsInView(CObject obj) => Vector2.Abs(obj.m_curPos.ToVector2() - Centre) is var away
        && Math.Max(away.X, away.Y) < Span / 2f - Radius;

    void DrawGround(PlotPen pen, CStaticBlock grid)
    {
        // With the default centre and span the cells run from 12 up to, but not including, 116.
        int left = (int)Centre.X - Span / 2, bottom = (int)Centre.Y - Span / 2, right = left + Span, top = bottom + Span;
        // One pixel expressed in logic units, so grid lines stay equally thin at any span.
        var hair = 1 / PixelsPerUnit;
        pen.Box(new Vector2(left, bottom), new Vector2(right, top), s_ground);
        for (var x = left; x < right; x++)
            if (x % ZoneInfo.Side == 0) pen.Box(new Vector2(x, bottom), new Vector2(x + hair, top), s_zoneLine);
        for (var y = bottom; y < top; y++)
        {
            if (y % ZoneInfo.Side == 0) pen.Box(new Vector2(left, y), new Vector2(right, y + hair), s_zoneLine);

            // Each run of blocked cells is one quad.
            for (var x = left; x < right; x++)
            {
                // If cells 20 to 24 are blocked, the inner loop stops at 25 and one box spans 20
                // to 25. The outer loop's step then passes over 25, already known to be free. On a
                // free cell x equals first, and nothing is drawn.
                var first = x;
                while (x < right && grid.Isblock(x, y)) x++;
                if (x > first) pen.Box(new Vector2(first, y), new Vector2(x, y + 1), s_wall);
            }
        }
    }
}
