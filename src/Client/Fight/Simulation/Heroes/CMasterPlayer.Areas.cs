using System.Numerics;

namespace ZorvGame;

// The areas of the map that the hero walks into, and the arrow that leads him to one.
sealed partial class CMasterPlayer
{
    /// <summary>How far in front of the hero the arrow floats, in world units.</summary>
    const float ArrowDistance = 3;

    /// <summary>The handle of the arrow, or 0.</summary>
    int guardEffect;

    CMapAreaObj? curTargetMapArea;

    /// <summary>Hides the areas that the hero has reached. Where areas overlap, the last one counts as the one that he stands in.</summary>
    public override void CheckArea()
    {
        var areaId = -1;
        foreach (var area in CMapAreaObjMgr.GetAreaObjDic().Values)
        {
            if (!area.IsContain(m_curPos)) continue;
            areaId = area.GetDataTypeId();
            if (!area.IsShow) continue;
            area.SetShow(false);
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.MapAreaGuard, new object[] { false, this }, MapID);
        }
        m_AreaId = areaId;
        if (guardEffect != 0) AimGuardEffect(guardEffect);
    }

    void OnMapAreaGuard(object? payload)
    {
        if (payload is not object[] { Length: 2 } pair || pair[0] is not bool show) return;
        DestroyGuardEffect();
        if (show)
        {
            curTargetMapArea = pair[1] as CMapAreaObj;
            guardEffect = BattleOutput.Views.CreateEffect(BattleIds.GuardArrowEffect, Map.ToWorldPos(m_curPos), CMap.ToWorldWay(m_dirPos),
                loaded: AimGuardEffect);
        }
        else if (curTargetMapArea == pair[1])
        {
            curTargetMapArea = null;
        }
    }

    void AimGuardEffect(int handle)
    {
        if (curTargetMapArea == null) return;
        var pos = Map.ToWorldPos(m_curPos);
        var way = Map.ToWorldPos(curTargetMapArea.m_curPos) - pos;
        var length = MathF.Sqrt(way.X * way.X + way.Z * way.Z);
        var forward = length > 0.00001f ? way / length : Vector3.Zero;
        BattleOutput.Views.PlaceEffect(handle, pos + forward * ArrowDistance, forward);
    }

    void DestroyGuardEffect()
    {
        if (guardEffect != 0) BattleOutput.Views.DestroyEffect(guardEffect);
        guardEffect = 0;
    }
}
