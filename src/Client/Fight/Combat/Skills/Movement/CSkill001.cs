/*
 * Sends the caster to the first target in one skill move, its speed derived from the distance.
 */
namespace ZorvGame;

/// <summary>The caster dashes to a free point near the first target, within Param 0 milliseconds.</summary>
sealed class CSkill001 : CSkillLogic
{
    const int Scatter = 3;
    const long Millisecond = FixedMath.One / 1000;

    public override void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos)
    {
        if (targets.Count == 0) return;
        var caster = cast.Caster;
        var end = targets[0].m_curPos;
        // The search starts at the target's position and overwrites end; if it fails, the caster
        // stays put.
        if (!caster.Map.findRandomPos(ref end, Scatter)) return;
        // Param 0 becomes fixed-point seconds, so 500 gives a speed of about twice the distance
        // per second.
        var speed = FixedMath.Div(Vector2d.Distance(caster.m_curPos, end), cast.Row.Param[0] * Millisecond);
        caster.StopMove();
        caster.MoveBySkill(cast.SkillId, CAlgoFP.CalcDir(end, caster.m_curPos), end, speed, MoveOrigin.Pushed);
    }
}
