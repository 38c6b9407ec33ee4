namespace ZorvGame;

/// <summary>
/// Makes one monster at or near each of a list of points. By default they take the holder's facing, and appear with an effect.
/// </summary>
abstract class SummonLogic : CImpactLogic
{
    protected const int MonsterId = 0;

    const int EffectId = 1;

    /// <summary>
    /// Four numbers for each point, in logic units: its distances ahead of the holder and to his right as used for the map's x, then
    /// the same two as used for the map's y. Where the two pairs differ, the formation changes shape as the holder turns.
    /// </summary>
    protected abstract ReadOnlySpan<float> Offsets { get; }

    public override void onActive(CImpact impact, CCreature me)
    {
        var facing = CAlgoFP.CalcDir(me.m_dirPos);
        for (var rest = Offsets; !rest.IsEmpty; rest = rest[4..])
        {
            var x = FixedMath.Mul(facing.x, rest[0]) + FixedMath.Mul(facing.y, rest[1]);
            var y = FixedMath.Mul(facing.y, rest[2]) - FixedMath.Mul(facing.x, rest[3]);
            Summon(impact, me, me.Map.FreePosNear(me.m_curPos + new Vector2d(x, y)));
        }
    }

    protected virtual void Summon(CImpact impact, CCreature me, Vector2d pos)
    {
        var monsterId = impact.GetImpactParam(MonsterId);
        Create(me, monsterId != 0 ? monsterId : BattleIds.DefaultMinion, pos, me.m_dirPos.ToHeading());
        BattleOutput.Views.CreateEffect(impact.GetImpactParam(EffectId), me.Map.ToWorldPos(pos), default);
    }

    protected static CMonster? Create(CCreature me, int monsterId, Vector2d pos, int heading) =>
        me.Map.CreateMonster(monsterId, pos, heading, length: CMonster.SpawnedSize, width: CMonster.SpawnedSize);
}
