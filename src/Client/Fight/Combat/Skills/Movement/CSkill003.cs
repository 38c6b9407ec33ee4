namespace ZorvGame;

/// <summary>The caster jumps Param 0 units along the direction of his request, within Param 1 milliseconds.</summary>
sealed class CSkill003 : CSkillLogic
{
    public override void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos) =>
        Throw(cast.Caster, cast.Request.m_direction, cast.Row, MoveOrigin.Jump);
}
