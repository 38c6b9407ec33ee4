using System.Numerics;

namespace ZorvGame;

/// <summary>
/// Lobbed missiles, which the logic makes and removes. They move along the ground; the effect's own animation gives them their arc.
/// </summary>
sealed class CViewSkillCurve() : CViewSkillBase(eMtType.MtSkill_MultiBullet)
{
    readonly List<(int Index, TweenCurve Curve)> m_LstTweencurve = [];

    protected override void CreateEffectEnt(int index, Vector3 tarPos)
    {
        var row = m_flyData[0];
        CreateEffectOf(row, index);
        if (!row.server_needFly) return;
        var curve = new TweenCurve { from = m_curSkillCmd.m_startPos, to = tarPos, duration = (row.endTime - row.startTime) * 0.001f };
        curve.Play();
        m_LstTweencurve.Add((index, curve));
    }

    public override bool Update(float time, float deltaTime)
    {
        if (!base.Update(time, deltaTime)) return false;
        foreach (var (index, curve) in m_LstTweencurve) GetEnt(index)?.SetPos(curve.OnUpdate(deltaTime) with { Y = 0 });
        return true;
    }
}
