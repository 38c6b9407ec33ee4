namespace ZorvGame;

/// <summary>Stops the caster and his channel if a target stands on blocked ground.</summary>
sealed class CSkill005 : CSkillLogic
{
    public override void onServerActivateOnce(in Cast cast, List<CCreature> targets, Vector2d effectPos)
    {
        foreach (var target in targets)
            if (!target.IsBarrier() && !target.Map.IsCanGo(target.m_curPos)) cast.Caster.DoStop();
    }

    public override void onServerActivateEachTick(in Cast cast, List<CCreature> targets, Vector2d effectPos) =>
        onServerActivateOnce(cast, targets, effectPos);
}
