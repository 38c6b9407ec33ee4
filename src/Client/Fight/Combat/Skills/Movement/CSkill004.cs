namespace ZorvGame;

/// <summary>Knocks all targets but bosses Param 0 units away from where the skill was aimed, within Param 1 milliseconds.</summary>
sealed class CSkill004 : CSkillLogic
{
    public override void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos)
    {
        var centre = cast.Request.m_targetPosition;
        foreach (var target in targets)
        {
            if (target.IsBoss()) continue;
            var away = CAlgoFP.CalcDir(target.m_curPos, centre);
            Throw(target, away == Vector2d.zero ? -target.m_dirPos : away, cast.Row, MoveOrigin.KeepFacing);
        }
    }

    public override void onServerActivateEachTick(in Cast cast, List<CCreature> targets, Vector2d effectPos) =>
        onServerActivateOnce(cast, targets, effectPos);
}
