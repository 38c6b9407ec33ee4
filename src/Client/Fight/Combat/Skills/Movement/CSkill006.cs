namespace ZorvGame;

/// <summary>
/// The caster teleports up to Param 0 units along the direction of his request, to the farthest free unit.
/// </summary>
sealed class CSkill006 : CSkillLogic
{
    public override void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos)
    {
        var caster = cast.Caster;
        var dir = cast.Request.m_direction;
        var units = cast.Row.Param[0];
        while (units > 0 && !caster.Map.IsCanGo(caster.m_curPos + dir * units)) units--;
        if (units > 0) caster.Teleport(caster.m_curPos + dir * units, MoveOrigin.Teleport);
    }
}
