namespace ZorvGame;

/// <summary>
/// Asks for the enemies, or the allies, of a caster within an area. They are appended to the list. The radius is a fixed-point number.
/// </summary>
readonly record struct TScanAeSkill(CCreature me, List<CCreature> targets, Vector2d pos, long radius, bool findSelfCamp = false)
{
    /// <summary>The angle that makes the area a rectangle, which reaches from pos along the caster's facing.</summary>
    public const int RectangleAngle = 180;

    /// <summary>The length of a rectangle, in whole units.</summary>
    public int len { get; init; }

    /// <summary>Half the opening of a sector, in degrees. Outside 1 to 359 the area is a circle.</summary>
    public int angle { get; init; }

    /// <summary>Every area reaches one unit further than its radius and its length say.</summary>
    public long Reach => radius + FixedMath.One;

    public Strip Rectangle => Strip.Between(pos, pos + me.m_dirPos * (len + 1), me.m_dirPos, Reach);
}
