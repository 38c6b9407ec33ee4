/*
 * Connects a monster to what the player sees. CreateRenderInterface makes the view, starts loading
 * the model, and then sets up the AI, the lock marker and the boss panel. Later changes of
 * position, selection or route reach the view and panels through the other methods, and
 * OnViewLoaded reports the finished model.
 */
using System.Numerics;

namespace ZorvGame;

// What a monster tells its view, the mini-map and the boss panel.
sealed partial class CMonster
{
    /// <summary>Makes the view, and with it the monster's AI.</summary>
    public override bool CreateRenderInterface()
    {
        var view = BattleOutput.Views.CreateCreatureView();
        // Stored before loading starts, because other methods treat a null m_mtBase as having no
        // view.
        m_mtBase = view;
        var info = Describe();
        BattleOutput.Views.LoadCreature(view, info, null, OnViewLoaded);
        view.SetPos(info.startPos);
        view.SetDir(info.startDir);
        m_CreateObjFrameIndex = CurrentFrame;

        if (m_MonsterAICSV != null)
        {
            // Until this point HasRunningAi is false, so EnterFrame runs no AI. The AI gets its
            // creature before Init.
            m_AiMonster = new CAiMonster();
            m_AiMonster.SetCreature(this);
            m_AiMonster.Init();
        }
        SetCanFocus(m_monsterCsv.CanBeLock);
        CreateHeadInitOk();
        if (IsRealBoss())
        {
            BattleOutput.Panels.OnBossCreate(m_monsterCsv, m_uId);
            if (BattleOutput.Panels.IsShowBossHP()) BattleOutput.Panels.ShowBossHP();
        }
        return true;
    }

    /// <summary>Also refreshes the lock marker, which every lockable monster shows except the selected one.</summary>
    public void SetCanFocus(bool canFocus)
    {
        // A monster whose row forbids locking keeps CanFocus false, whatever the caller asks.
        if (!m_monsterCsv.CanBeLock) return;
        CanFocus = canFocus;
        // The marker depends on the stored selection, not on canFocus. SetSelectMonster therefore
        // stores the new uid before it calls this: the old target then shows its marker again and
        // the new one hides it.
        ShowOnHead(HeadCommand.LockMarker, CMonsterMgr.GetSelectedMonster(MapID) != m_uId);
    }

    public void SendMipMapInfo(MiniMapEvent change)
    {
        // CMonster calls this on entering, leaving, moving and being placed; the row decides
        // whether the map hears of it.
        if (m_monsterCsv.ShowInMipMap)
            BattleOutput.Panels.OnMipMapInfo(change, GetMonsterType(), m_uId, FixedMath.ToFloat(m_curPos.x), FixedMath.ToFloat(m_curPos.y));
    }

    public void SetBarrierData(Vector3 pos, float dir, Vector3 scale)
    {
        if (m_mtBase != null) BattleOutput.Views.SetBarrierData(m_mtBase, pos, dir, scale);
    }

    /// <summary>A police car opens its doors at the end of its route.</summary>
    public void OnPatrolEnd(int patrolId, int pointIndex)
    {
        if (m_mtBase != null && (IsPoliceCar() || IsCanDestroyPoliceCar()))
            BattleOutput.Views.PlayAnima(m_mtBase, BattleIds.OpeningAnimation);
    }

    /// <summary>
    /// A birth animation set on the creature, 1 or higher, takes precedence over the row's
    /// BornAction.
    /// </summary>
    MtCreatureInfo Describe() => new()
    {
        objId = m_uId,
        name = m_monsterCsv.strRemark,
        resId = m_monsterCsv.nNpcModelID,
        startPos = Map.ToWorldPos(m_curPos),
        startDir = m_dirPos.ToVector3(),
        bodyScale = new Vector3(m_monsterCsv.VolRatio),
        dAnimaId = m_BornAnimId >= 1 ? m_BornAnimId : m_monsterCsv.BornAction,
        bornEffect = m_monsterCsv.BornEffect,
        headType = HeadType(),
        headPos = m_monsterCsv.HPHeight,
        monsterType = GetMonsterType(),
    };

    eShowHeadType HeadType()
    {
        // Props get no head display, and neither does MONSTER_TYPE_NONE, although IsNormalMonster
        // accepts that type.
        if (GetMonsterType() != eMonsterType.MONSTER_TYPE_MONSTER) return eShowHeadType.None;
        return IsRealBoss() ? eShowHeadType.Player_HEROShow : eShowHeadType.Player_AllShow;
    }

    void OnViewLoaded()
    {
        // Clearing the event after the call makes each handler run at most once.
        onViewLoadEvent?.Invoke(this);
        onViewLoadEvent = null;
    }
}
