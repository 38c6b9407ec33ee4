using Engine.Objects;

namespace ZorvGame;

/// <summary>The host of the map and skill editors.</summary>
sealed class EditClient : Behaviour
{
    /// <summary>Null outside the editors.</summary>
    public static EditClient? Instance { get; private set; }

    /// <summary>Whether the editor draws the cells of the map's grid.</summary>
    [Setting] public bool showCell = true;

    [Setting] public EditorType m_EditorType = EditorType.GameShotEditor;

    public ProcedureType Procedure { get; set; }

    protected override void Awake()
    {
        Instance = this;
        Client.Inst()?.Init();
        if (m_EditorType == EditorType.SkillEditor) GameServerManager.Instance.IsTestMode = true;
    }

    /// <summary>Starts the default stage at once, with one hero.</summary>
    public void StartEditClient()
    {
        const int actorId = 1;
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.EditClient_GameStart);
        CMasterData.Instance.SetPropNum(CreatureProp.CREATURE_PROPID_ACTORID, actorId);
        LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelJoyStick);
        LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelMain);
        var hero = new PlayerData
        {
            userId = actorId, occ = BattleIds.FallbackHero, nHeadIconID = 1, wCamp = 1, szName = NameField.From(CMasterData.Instance.Name)
        };
        Client.Inst()!.m_gameinit!.StartLoadRes(0, hero);
    }

    public void OnMapLoaded() => FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.EditClient_OnMapLoaded);
}
