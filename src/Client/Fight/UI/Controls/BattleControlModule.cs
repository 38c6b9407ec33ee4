using System.Numerics;
using Client.Common;
using Client.Presentation.Quality;
using Client.UI.Widgets.Small;

namespace ZorvGame;

/// <summary>
/// Turns the player's input on the control panel into commands for the controlled hero, and shows the battle's state on that panel.
/// </summary>
sealed partial class BattleControlModule : PanelModule<UIPanelBattleControl>
{
    const int SkillButtons = 5;

    /// <summary>The order of the portraits, as values of CREATURE_PROPID_INDEX: tank, carry, support.</summary>
    static readonly int[] s_portraitOrder = [1, 0, 2];

    /// <summary>The controlled hero's model, for scripts.</summary>
    public BattleEntity? m_battleEnt;

    /// <summary>Set by scripts; gets the speed that the player has picked.</summary>
    public Action<int>? OnClickAccelerateEventHandler;

    /// <summary>Set by scripts; runs when a battle is requested.</summary>
    public Callback? CheckAutoAndAcceBtnHandler;

    /// <summary>Set by scripts; asked before a level's guide to a hero's skill shows. False leaves it out.</summary>
    public Func<int, bool>? CheckShouldShowSkillGuideHandler;

    public BattleControlModule() : base(LogicModuleIndex.eLM_PanelJoyStick) => Listen();

    internal static BattleControlModule? Current =>
        LayoutMgr.Instance?.GetLogicModule<BattleControlModule>(LogicModuleIndex.eLM_PanelJoyStick);

    /// <summary>The controlled hero.</summary>
    public static CMasterPlayer? m_master => CPlayerMgr.GetMaster();

    void Listen()
    {
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.PlayTimeline, OnEventStopOperation);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.PauseGame, OnPauseGame);
    }

    protected override void Init()
    {
        var panel = GetUI<UIPanelBattleControl>();
        panel.Module = this;
        panel.SetMoveJoyStickEvent(OnMoveEvent);
        panel.SetShootJoyStickEvent(OnShootEvent);
        panel.SetDragCameraEvent(OnDragCamera);
        panel.SetClickBtnShootEvent(OnClickShoot);
        panel.SetShootCollectBtnEvent(OnClickShootCollectBtn);
        panel.SetClickAccelerateEvent(OnClickAccelerate);
    }

    public override void OnReload()
    {
        base.OnReload();
        // The handlers belong to the closed Lua environment.
        OnClickAccelerateEventHandler = null;
        CheckAutoAndAcceBtnHandler = null;
        CheckShouldShowSkillGuideHandler = null;
        Listen();
    }

    protected override void InitData() => UpdateSkill();

    public override void SetVisible(bool toShow)
    {
        base.SetVisible(toShow);
        if (!toShow || !GameServerManager.Instance.m_isRunning) return;
        m_ui?.ShowEnergyExtras(DeviceManager.IsHighLevel());
        FGLua.OnBattleMainViewShow();
        if (m_ui is { } panel) FillIcons(panel);
    }

    static void FillIcons(UIPanelBattleControl panel)
    {
        var slot = 0;
        var order = new int[s_portraitOrder.Length];
        foreach (var hero in CPlayerMgr.All())
        {
            if (hero.getCampId() != CCreature.PlayerSide) continue;
            panel.SetSkillIcon(slot, hero.GetId(), hero.GetHeroID());
            slot++;
            panel.ShowStateOf(hero);
            if (Array.IndexOf(s_portraitOrder, hero.GetPropNum(CreatureProp.CREATURE_PROPID_INDEX)) is >= 0 and var place)
                order[place] = hero.GetHeroID();
        }
        panel.SortSkillIcon(order);
        if (m_master is { } master) panel.SetBulletNum(master.GetBulletNum(), master.GetBulletMax());
    }

    protected override void UnInit()
    {
        base.UnInit();
        ForgetStick();
        OnClickShoot(eDragEvent.Up, default);
    }

    internal override void ForgetBattle()
    {
        ForgetStick();
        m_battleEnt = null;
        m_curSelectCreature = null;
        info = null;
        lastShootFrameIndex = -1;
        isPressShootAndCollet = false;
        _owesStop = false;
        _isApproaching = false;
        m_ui?.ForgetBattle();
    }

    public void OnClickAccelerate(int speed) => OnClickAccelerateEventHandler?.Invoke(speed);

    /// <summary>Does nothing: the battle camera isn't dragged.</summary>
    public void OnDragCamera(eDragEvent dragEvent, Vector2 offset) { }

    public void OnEventStopOperation(object? _) => OnClickShoot(eDragEvent.Up, default);

    /// <summary>A cutscene ends the attack. It goes on after the pause if the button is still held.</summary>
    void OnPauseGame(object? isPaused)
    {
        if (isPaused is false) m_ui?.AttackOn();
    }

    // ---- from the battle to the panel

    public void SetMaster(BattleEntity? entity) => m_battleEnt = entity;

    public void RefreshPlayerHP(long playerId, int hp, int maxHp) => m_ui?.SetIconHP(playerId, hp, maxHp);

    public void RefreshPlayerEnergy(long playerId, int energy, int maxEnergy) => m_ui?.SetEnergyNum(playerId, energy, maxEnergy);

    public void RefreshBulletNum(int bullets, int maxBullets) => m_ui?.SetBulletNum(bullets, maxBullets);

    public void SetSlience(int slot, bool isSilenced) => m_ui?.SetSilence(slot, isSilenced);

    public void OnMipMapInfo(MiniMapEvent change, int objectType, long uid, Vector2 position) =>
        m_ui?.OnMiniMapInfoNew(change, objectType, uid, position);

    public void SetCurMapLevelText(string[] texts) => m_ui?.SetCurMapLevelText(texts);

    public void SetCurMapLevelTextActive(bool active) => m_ui?.SetCurMapLevelTextActive(active);

    public void UpdateSkillCd(int heroId, int skillId, float seconds)
    {
        if (ButtonOf(heroId, skillId) is >= 0 and < SkillButtons and var button) m_ui?.SetCD(button, seconds);
    }

    public void UpdateSkillIcon(int heroId, int skillId, int iconId) => m_ui?.SetIcon(ButtonOf(heroId, skillId), iconId, isPassive: false);

    /// <summary>Resets the panel's skill buttons for the controlled hero.</summary>
    public void UpdateSkill()
    {
        if (m_ui is not { } panel || m_master is not { } master || master.GetHeroID() == -1) return;
        for (var slot = 0; slot < SkillButtons; slot++)
        {
            if (slot <= SkillSlot.Ultimate && master.SkillRowByIndex(slot) is { } skill) panel.SetIcon(slot, skill.Icon, isPassive: false);
            panel.SetSilence(slot, false);
            panel.ShowSkillPointMask(slot, false);
            panel.SetCD(slot, 0);
        }
    }

    /// <summary>The skill slot 5 shares the last button. -1 for a skill that the hero doesn't have.</summary>
    static int ButtonOf(int heroId, int skillId)
    {
        var slot = BattleTables.StartSkills?.GetPlayeSkillIndexBySkillId(heroId, skillId) ?? -1;
        return slot == SkillButtons ? slot - 1 : slot;
    }

    /// <summary>The id of the current map, or -1.</summary>
    public int GetSceneId() => CMapMgr.Get()?.m_sceneId ?? -1;

    /// <summary>In logic units; both are zero without a controlled hero.</summary>
    public void GetMasterInfo(out Vector2 position, out Vector2 direction) =>
        (position, direction) = m_master is { } master ? (master.m_curPos.ToVector2(), master.m_dirPos.ToVector2()) : default;
}
