namespace Samples;

/// <summary>
/// One cast of the sample game's skills, and what it must change: see SkillStage for the names, and Changes for the words.
/// </summary>
/// <param name="Caster">The id of a hero or a monster.</param>
/// <param name="Aim">The name of the foe at whom the skill is aimed.</param>
/// <param name="Hits">In how many frames that foe loses health; null where it depends on chance.</param>
sealed record Trial(int Caster, int Skill, string Name, string Aim, int? Hits, string Expected)
{
    public static Trial[] All { get; } =
    [
        new(1, 102, "rain of arrows", "far", 4, "far hit, wing hit"),
        new(1, 101, "arrow", "far", 0, "near hit"),
        new(1, 103, "fan of arrows", "near", 1, "near hit"),
        new(1, 104, "reload", "near", 0, "caster reloaded"),
        new(2, 201, "sweeping blow", "near", 1, "near hit, side hit"),
        new(2, 202, "shield wall", "near", 0, "caster shielded, first shielded, second shielded, third shielded, fourth shielded"),
        new(2, 203, "shield bash", "side", 1, "side hit stunned"),
        new(3, 301, "seeking bolt", "far", 1, "far hit"),
        new(3, 302, "healing mist", "near", 0, "first healed, second healed, third healed, fourth healed"),
        new(3, 303, "herb poultice", "near", 0, "first healed"),
        new(4, 401, "fire pot", "far", 1, "far hit, wing hit"),
        new(4, 402, "rockets", "far", null, "far hit burning, wing hit burning"),
        new(4, 403, "big bang", "far", 1, "far hit moved, wing hit moved"),
        new(5, 501, "pole thrust", "near", 1, "near hit"),
        new(5, 502, "whirl", "near", 6, "near hit, side hit, behind hit"),
        new(5, 503, "dash", "far", 1, "caster stronger moved, far hit"),
        new(2001, 2101, "club blow", "near", 1, "near hit"),
        new(2002, 2102, "sling stone", "far", 0, "near hit"),
        new(2003, 2103, "heavy blow", "near", 1, "near hit"),
        new(2003, 2104, "slow slam", "near", 1, "near hit"),
        new(2004, 2105, "weak blow", "near", 1, "near hit"),
        new(2004, 2106, "war drum", "near", 0, "caster stronger, first stronger, second stronger"),
        new(2005, 2105, "weak blow", "near", 1, "near hit"),
        new(2005, 2107, "keg burst", "near", 1, "caster hit, near hit, behind hit"),
        new(2005, 2108, "rolled keg", "near", 1, "near hit"),
        new(2005, 2109, "hunter's eye", "near", 0, "caster raging"),
        new(2006, 2111, "cleave", "near", 1, "near hit, side hit"),
        new(2006, 2112, "charge", "far", null, "caster moved, near hit, side hit, behind hit, far hit"),
        new(2006, 2113, "call the raiders", "near", 0, "2 summoned"),
        new(2006, 2114, "great slam", "near", 1, "near hit, side hit, behind hit"),
        new(2006, 2115, "rage", "near", 0, "caster stronger raging"),
        new(2008, 2121, "shove", "near", 1, "near hit"),
        new(2008, 2122, "behind the door", "near", 0, "caster shielded"),
        new(2010, 2131, "long arrow", "near", 1, "near hit"),
    ];
}
