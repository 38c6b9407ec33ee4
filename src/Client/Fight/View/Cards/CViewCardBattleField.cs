using System.Numerics;
using Client.App;
using Engine;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// The place markers and the two sides' banners of a card battle. Scripts create this view. Slot i of an array
/// holds the handle for place i + 1, or 0.
/// </summary>
sealed class CViewCardBattleField : CViewBase
{
    public const int POS_COUNT = 5;

    // Resource ids. A quality marker's id is that of the plain marker plus the quality.
    const int Marker = 180100, SelfEffect = 310000100, SelfDisappear = 310000101, EnemyEffect = 310000102, EnemyDisappear = 310000103;

    /// <summary>Markers are drawn after the banners that lie under them.</summary>
    const int MarkerQueue = 3010;

    public int[] SelfPosEntityArray = new int[POS_COUNT];

    readonly int[] EnemyPosEntityArray = new int[POS_COUNT], SelfQualityPosEntityArray = new int[POS_COUNT],
        EnemyQualityPosEntityArray = new int[POS_COUNT];
    int selfBattleEffHid, EnemyBattleEffHid;

    static EntityMgr Entities => EntityMgr.Instance;

    public void ShowPosition(Vector3[] selfPosList, Vector3[] enemyPosList)
    {
        ShowSide(self: true, selfPosList);
        ShowSide(self: false, enemyPosList);
    }

    public void JustShowSelfPosition(Vector3[] selfPosList) => ShowSide(self: true, selfPosList);

    public void HideAllPosition()
    {
        foreach (var handle in m_listEnt.Concat(SelfQualityPosEntityArray).Concat(EnemyQualityPosEntityArray))
            Entities.GetEnity(handle)?.SetShow(false);
    }

    /// <summary>Shows the marker of a quality instead of the plain one, which must have been shown before.</summary>
    public void ShowPosQuality(bool self, int pos, int quality)
    {
        if (Entities.GetEnity(Markers(self)[pos - 1]) is not { } plain) return;
        plain.SetShow(false);
        ref var handle = ref QualityMarkers(self)[pos - 1];
        Entities.RemoveEntity(handle);
        handle = CreateMarker(Marker + quality, plain.GetRealPos(), pos, self);
    }

    public void HidePosQuality(bool self, int pos)
    {
        if (Entities.GetEnity(Markers(self)[pos - 1]) is { } plain) Show(plain, plain.GetRealPos());
        Entities.RemoveEntity(QualityMarkers(self)[pos - 1]);
    }

    /// <summary>Replaces the current effects. The direction is in degrees about the vertical axis.</summary>
    public void ShowBattleEff(Vector3 center_pos, int dir) =>
        ShowEffects(eEntityType.eEffectEntity, SelfEffect, EnemyEffect, center_pos, dir, null);

    public void ShowBattleDisappearEff(Vector3 center_pos, int dir) =>
        ShowEffects(eEntityType.eNone, SelfDisappear, EnemyDisappear, center_pos, dir, Restart);

    public void HideEff()
    {
        Entities.RemoveEntity(selfBattleEffHid);
        Entities.RemoveEntity(EnemyBattleEffHid);
        selfBattleEffHid = 0;
        EnemyBattleEffHid = 0;
    }

    public override void Destroy()
    {
        base.Destroy();
        foreach (var handle in SelfQualityPosEntityArray.Concat(EnemyQualityPosEntityArray)) Entities.RemoveEntity(handle);
        HideEff();
        foreach (var handles in (int[][])[SelfPosEntityArray, EnemyPosEntityArray, SelfQualityPosEntityArray, EnemyQualityPosEntityArray])
            Array.Clear(handles);
    }

    /// <summary>Null until the entity has loaded.</summary>
    internal static BattleFieldPos? MarkerOf(NewEntity entity) =>
        entity.m_object.OrNull()?.GetBelow<BattleFieldPos>();

    int[] Markers(bool self) => self ? SelfPosEntityArray : EnemyPosEntityArray;

    int[] QualityMarkers(bool self) => self ? SelfQualityPosEntityArray : EnemyQualityPosEntityArray;

    void ShowSide(bool self, Vector3[] positions)
    {
        if (positions.Length < POS_COUNT)
            throw new ArgumentException($"A side of the field needs {POS_COUNT} positions, not {positions.Length}");
        var handles = Markers(self);
        for (var slot = 0; slot < POS_COUNT; slot++)
        {
            if (Entities.GetEnity(handles[slot]) is { } entity)
            {
                Show(entity, positions[slot]);
                if (entity.IsInited()) Bind(entity, slot + 1, self);
            }
            else
            {
                handles[slot] = CreateMarker(Marker, positions[slot], slot + 1, self);
                AddEnt(handles[slot]);
            }
        }
    }

    void ShowEffects(eEntityType type, int selfId, int enemyId, Vector3 pos, int dir, Action<NewEntity>? ready)
    {
        HideEff();
        selfBattleEffHid = Create(type, selfId, pos, dir, ready);
        EnemyBattleEffHid = Create(type, enemyId, pos, dir, ready);
    }

    static void Show(NewEntity entity, Vector3 pos)
    {
        entity.SetShow(true);
        entity.SetPos(pos);
    }

    static int CreateMarker(int resId, Vector3 pos, int index, bool self) => Create(eEntityType.eNone, resId, pos, 0, entity =>
    {
        Bind(entity, index, self);
        entity.SetRenderQueue(MarkerQueue);
    });

    static int Create(eEntityType type, int resId, Vector3 pos, int dir, Action<NewEntity>? ready)
    {
        var layer = Const.IsBVersion() ? eEntityLayer.eEL_Floor : eEntityLayer.eEL_Dynamic;
        var info = new EntityBaseInfo { m_resID = resId, m_vPos = pos, m_vRotate = new Vector3(0, dir, 0), m_ilayer = (int)layer };
        return Entities.CreateEntity(type, info, ready);
    }

    static void Bind(NewEntity entity, int index, bool self)
    {
        if (MarkerOf(entity) is { } marker)
        {
            marker.Index = index;
            marker.IsSelf = self;
            marker.OnBattleFieldPosClick = BattleFieldMgr.Instance.OnPosClick;
        }
        else Log.Error("fight", $"The place marker {entity.m_entityInfo.m_resID} needs a BattleFieldPos in its template");
    }

    /// <summary>A plain entity from the pool doesn't play its particles and animators again by itself.</summary>
    static void Restart(NewEntity entity)
    {
        entity.m_object?.Active = false;
        entity.m_object?.Active = true;
    }
}
