namespace ZorvGame;

/// <summary>Pulls the targets to the point one unit in front of the caster, within Param 0 milliseconds.</summary>
sealed class CSkill002 : CSkillLogic
{
    public override void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos)
    {
        var end = cast.Caster.Map.FreePosNear(cast.Caster.m_curPos + CAlgoFP.CalcDir(effectPos, cast.Caster.m_curPos));
        var time = cast.Row.Param[0];
        foreach (var target in targets)
        {
            if (target.isUnbreakable()) continue;
            var speed = FixedMath.Div(Vector2d.Distance(end, target.m_curPos), time) * 1000;
            if (time < 1) target.Teleport(end, MoveOrigin.PulledAtOnce);
            else target.MoveBySkill(cast.SkillId, CAlgoFP.CalcDir(end, target.m_curPos), end, speed, MoveOrigin.Pulled);
        }
    }
}
