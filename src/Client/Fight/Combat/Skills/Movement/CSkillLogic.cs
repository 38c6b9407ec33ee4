namespace ZorvGame;

/// <summary>
/// The part of a skill that moves creatures. It runs after the targets have been found and before they get their impacts, and reads
/// the two Param values of the skill's row.
/// </summary>
abstract class CSkillLogic
{
    /// <summary>
    /// More units than the map's diagonal. A throw without a direction meets no wall, so a huge distance would be probed for ever.
    /// </summary>
    const int LongestThrow = 2 * ZoneInfo.m_Width * ZoneInfo.Side;

    public enum eCSkillLogicType { CSkill000, CSkill001, CSkill002, CSkill003, CSkill004, CSkill005, CSkill006 }

    /// <summary>The labels of each logic's parameters, for table editors.</summary>
    public static IReadOnlyDictionary<eCSkillLogicType, string[]> DictSkillLogicParamDesc
    {
        get;
    } = new Dictionary<eCSkillLogicType, string[]>
    {
        [eCSkillLogicType.CSkill000] = [],
        [eCSkillLogicType.CSkill001] = ["冲刺速度", "冲刺距离"],
        [eCSkillLogicType.CSkill002] = ["拉扯时间"],
        [eCSkillLogicType.CSkill003] = ["后跳距离", "后跳时间"],
        [eCSkillLogicType.CSkill004] = ["击退距离", "击退时间"],
        [eCSkillLogicType.CSkill005] = ["拉扯时间"],
        [eCSkillLogicType.CSkill006] = ["瞬移距离"],
    };

    /// <summary>The effect position is where the skill was aimed, or where its object has hit.</summary>
    public virtual void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos) { }

    /// <summary>Called for the first tick of a channel only.</summary>
    public virtual void onServerActivateEachTick(in Cast cast, List<CCreature> targets, Vector2d effectPos) { }

    /// <summary>
    /// Throws a creature up to Param 0 units along a direction, within Param 1 milliseconds. It lands before the first blocked unit.
    /// </summary>
    protected static void Throw(CCreature creature, Vector2d dir, SkillCsvInfo row, int from)
    {
        var start = creature.m_curPos;
        var units = 0;
        while (units < Math.Min(row.Param[0], LongestThrow) && creature.Map.IsCanGo(start + dir * (units + 1))) units++;
        if (units == 0) return;
        var end = start + dir * units;
        if (row.Param[1] < 1) creature.Teleport(end, MoveOrigin.ThrownAtOnce);
        else creature.MoveBySkill(row.Id, dir, end,
            FixedMath.Div(Vector2d.Distance(end, start), FixedMath.Create(row.Param[1]) / 1000), from);
    }
}
