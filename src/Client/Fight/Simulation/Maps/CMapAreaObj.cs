using System.Numerics;

namespace ZorvGame;

/// <summary>A rectangle on the ground to which a level leads the player. It is hidden until a level event shows it.</summary>
sealed class CMapAreaObj : CObject
{
    readonly MapAreaCsvData m_AreaData;
    int m_MapAreaEffectId;
    int m_MapAreaArrowEffectId;

    public CMapAreaObj(MapAreaCsvData row, long uid) : base(EThingType.THINGCLASS_MAPAREA, uid, null)
    {
        m_AreaData = row;
        m_curPos = new Vector2d(row.Pos) * 2;
        m_dirPos = Vector2d.FromHeading(row.Dir);
        m_len = FixedMath.Create(row.Size.X);
        m_width = FixedMath.Create(row.Size.Z);
    }

    public bool IsShow { get; private set; }

    /// <summary>The id of the area's row within its map.</summary>
    public int GetDataTypeId() => m_AreaData.Id;

    public override bool IsMapAreaObj() => true;

    public override void EnterScene(CMap map)
    {
        CalcBarrier();
        base.EnterScene(map);
    }

    public override void Destory()
    {
        DestroyEffects();
        base.Destory();
    }

    public void SetShow(bool active)
    {
        DestroyEffects();
        IsShow = active;
        if (!active) return;
        Vector3 pos = Map.ToWorldPos(m_curPos), dir = CMap.ToWorldWay(m_dirPos);
        m_MapAreaEffectId = BattleOutput.Views.CreateEffect(BattleIds.AreaGroundEffect, pos, dir, loaded: ShapeGroundEffect);
        m_MapAreaArrowEffectId = BattleOutput.Views.CreateEffect(BattleIds.AreaArrowEffect, pos, dir);
    }

    void ShapeGroundEffect(int handle) =>
        BattleOutput.Views.ShapeEffect(handle, new Vector3(m_AreaData.Size.X, m_AreaData.Size.Z, m_AreaData.Size.Y),
            new Vector3(0, m_AreaData.Dir, 0));

    void DestroyEffects()
    {
        if (!IsShow) return;
        BattleOutput.Views.DestroyEffect(m_MapAreaEffectId);
        BattleOutput.Views.DestroyEffect(m_MapAreaArrowEffectId);
        IsShow = false;
    }
}
