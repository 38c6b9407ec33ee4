using System.Numerics;
using ZorvGame;

namespace Samples;

/// <summary>The circles on the ground that mark where a monster is about to strike, as far as a player has noticed them.</summary>
sealed class Circles
{
    /// <summary>Skills that strike sooner than this after their mark, in milliseconds, can't be dodged.</summary>
    const int ShortestMark = 700;

    readonly List<(Vector2 Centre, float Radius, int From, int To)> _marks = [];

    static int Frame => PlainBattle.Frame;

    /// <summary>For each new circle, notice answers after how many logic frames the player sees it; null if he overlooks it.</summary>
    public void Watch(CMap map, Func<int?> notice) => map.SkillCast += (caster, skill) =>
    {
        if (!caster.IsMonster() || skill.Radius < 1 || skill.DelayTime < ShortestMark || notice() is not { } delay) return;
        var isAroundCaster = skill.TargetingLogic == TargetType.Target_AeAroundSelf;
        var centre = isAroundCaster ? caster.m_curPos : caster.GetTarDepParams(skill.Id).m_targetPosition;
        _marks.Add((centre.ToVector2(), skill.Radius + 1, Frame + delay, Frame + skill.DelayTime / EGameFSP.clientFrameMsTime + 2));
    };

    /// <summary>The centre of a circle that covers a place, with a margin around it; null for safe ground.</summary>
    public Vector2? Around(Vector2 place, float margin)
    {
        foreach (var mark in _marks)
            if (mark.From <= Frame && Frame <= mark.To && Vector2.Distance(mark.Centre, place) < mark.Radius + margin) return mark.Centre;
        return null;
    }
}
