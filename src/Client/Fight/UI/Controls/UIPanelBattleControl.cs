using System.Numerics;
using Client.Common;
using Client.Presentation.Quality;
using Client.Script;
using Client.UI.Framework;
using Client.UI.Widgets.Joysticks;
using Client.UI.Widgets.Small;
using Engine.Devices;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Engine.UI.Texts;
using static ZorvGame.FGDocmData.CommonLabelText;

namespace ZorvGame;

/// <summary>
/// The controls of a battle. This file has the move stick, the attack controls and the leave button; the other concerns have a file each.
/// </summary>
sealed partial class UIPanelBattleControl : UIBase
{
    /// <summary>Maps up to this id are the prologue, which can't be left.</summary>
    const int LastPrologueMap = 5;

    /// <summary>The manual controls are hidden, and the AI steers the controlled hero.</summary>
    public bool isAutoPlay;

    /// <summary>For scripts; the panel itself ignores it.</summary>
    public int UsePlayer1SkilLCount;

    MoveJoyStick m_JoyStickMove = null!, m_JoyStickShoot = null!;
    UIDragListener m_DragListener = null!, m_BtnShoot = null!, mBtnSubShootBtn = null!;
    SceneObject m_CrossHair = null!, BtnShoot_Select = null!, mBtnSubRoot = null!, _leaveBtnGO = null!;
    Text m_BulletNum1 = null!, m_BulletNum2 = null!, _modeText = null!;

    internal BattleControlModule? Module { get; set; }

    static Client Game => Client.Inst()!;

    public override void Init()
    {
        base.Init();
        MapInit();
        InitIcons();
        InitManualControls();
        InitTesterControls();
        InitAutoAndSpeed();
        InitGuides();
        _leaveBtnGO = Child("panel/static/LeaveBtn").SceneObject;
        Require<Button>("panel/static/LeaveBtn").Clicked += OnLeaveBtnClicked;
        SetAimMode(isFree: false);
        ShowOperationUI(false);

        SceneObject[] atRight = [m_SkillRoot.SceneObject, _leaveBtnGO, ForceGuideWithTip.Root];
        SceneObject[] atLeft = [AutoFightBtn, ManualBtn, ForceGuideAutoFight.Root, AccelerateBtnGroup, AccelerateBtn,
            ForceGuideAccelerate.Root];
        foreach (var control in atRight) SetRectRransformFit(control.Transform, isLeft: false);
        foreach (var control in atLeft) SetRectRransformFit(control.Transform, isLeft: true);
    }

    void InitManualControls()
    {
        m_JoyStickMove = Require<MoveJoyStick>(Dynamic + "JoyStickMove");
        m_JoyStickShoot = Require<MoveJoyStick>(Dynamic + "JoyStickShoot");
        m_DragListener = Require<UIDragListener>(Dynamic + "TouchEvent");
        m_BtnShoot = Require<UIDragListener>(Dynamic + "BtnShoot");
        m_BulletNum1 = Require<Text>(Dynamic + "JoyStickShoot/JoyStick/BulletNum");
        m_BulletNum2 = Require<Text>(Dynamic + "BtnShoot/BulletNum");
        m_CrossHair = Part("CrossHair");
        BtnShoot_Select = Part("BtnShoot/Select");
        mBtnSubRoot = Part("BtnSub");
        mBtnSubShootBtn = Require<UIDragListener>(Dynamic + "BtnSub/ShootAndColletBtn");
        mBtnSubShootBtn.SceneObject.Active = false;
    }

    /// <summary>Wires the switches that only a tester's template shows.</summary>
    void InitTesterControls()
    {
        var level = Require<Text>(Dynamic + "ShowDeviceLevel");
        if (DeviceManager.IsHighLevel()) level.Content = "高端机";
        else level.Content = DeviceManager.IsMediumLevel() ? "中端机" : "低端机";
        _modeText = Require<Text>(Dynamic + "ModeBtn/Text");
        Part("ModeBtn").Active = false;
        Require<Button>(Dynamic + "ModeBtn").Clicked += OnClickBtnMode;
        Require<Button>(Dynamic + "BtnAuto").Clicked += OnClickBtnAuto;
        var shadow = Require<Toggle>(Dynamic + "ToggleShadow");
        shadow.Checked = Game.OpenRealtimeShadow;
        shadow.ValueChanged = static isOn => Game.OpenRealtimeShadow = isOn;
    }

    SceneObject Part(string path) => Child(Dynamic + path).SceneObject;

    public override bool InitDynamicText()
    {
        if (!base.InitDynamicText()) return false;
        SetLabel(Dynamic + "AutoFightBtn/Text", Auto);
        SetLabel(Dynamic + "ManualBtn/Text", Manual);
        InitDynamicTextFinish = true;
        return true;
    }

    public override void InitData()
    {
        base.InitData();
        MapInitData();
        HideWeakGuide();
        ShowLeaveBtn(!TimelineManager.Instance.isPlaying);          // a cutscene may open the panel, and shows the button at its end
        needShowWeakGuide = BattleTables.Map(GameServerManager.Instance.Context.param.mapId)?.ShowWeakGuide == true;
        AttackOn();
    }

    public override void UnInitData()
    {
        HideIcons();
        ReleaseButtons();
    }

    /// <summary>Undoes what a battle that ended at any moment may have left behind.</summary>
    internal void ForgetBattle()
    {
        ClearMarkers();
        HideGuides();
        SwitchSkillRoot(true);
        ShowSpeedChoices(false);
        SetShootCollectBtnActive(false);
        SetActiveMoveArea(true);
    }

    // ---- manual controls

    /// <summary>Shows both attack controls, whatever the aim mode.</summary>
    public void ShowOperationUI(bool show)
    {
        isAutoPlay = !show;
        foreach (var control in (ReadOnlySpan<Component>)[m_JoyStickMove, m_JoyStickShoot, m_BtnShoot, m_DragListener])
            control.SceneObject.Active = show;
        mBtnSubRoot.Active = show;

        if (!show) ReleaseButtons();
        else AttackOn();
    }

    /// <summary>A thumb may have stayed on the attack button through a cutscene, or while the button was hidden.</summary>
    internal void AttackOn()
    {
        if (Module is { IsAttackHeld: false } module && m_BtnShoot.IsOn && UIEvents.IsPressed(m_BtnShoot.SceneObject))
            module.OnClickShoot(eDragEvent.Down, default);
    }

    /// <summary>
    /// Lets go of the attack and collect buttons, since a hidden button never hears of its release. The stick does so by itself.
    /// </summary>
    void ReleaseButtons()
    {
        if (BtnShoot_Select.Active) Module?.OnClickShoot(eDragEvent.Up, default);
        if (BattleControlModule.isPressShootAndCollet) Module?.OnClickShootCollectBtn(eDragEvent.Up, default);
    }

    public void OnClickBtnAuto() => ShowOperationUI(isAutoPlay);

    public void OnClickBtnMode() => SetAimMode(!Game.isFreeMode);

    void SetAimMode(bool isFree)
    {
        ReleaseButtons();
        m_JoyStickShoot.SceneObject.Active = isFree;
        m_CrossHair.Active = isFree;
        Game.isFreeMode = isFree;
        m_BtnShoot.SceneObject.Active = !isFree;
        _modeText.Content = isFree ? "模式:\n自由射击" : "模式:\n自动射击";
    }

    /// <summary>The argument is ignored: the crosshair shows in free aim.</summary>
    public void ShowCrossHair(bool show) => m_CrossHair.Active = Game.isFreeMode;

    /// <summary>In pixels from the middle of the screen.</summary>
    public Vector3 GetCrossHairScreenPos() => m_CrossHair.Transform.LocalPosition / new Vector3(GUIMgr.m_uiScreenScale, 1);

    public void SetActiveMoveArea(bool show) => m_JoyStickMove.Transform.LocalScale = show ? Vector3.One : Vector3.Zero;

    public void SetMoveJoyStickEvent(Action<eJoyStickEvent, MoveJoyStick>? listener) => m_JoyStickMove.SetJoyStickEvent(listener);

    public void SetShootJoyStickEvent(Action<eJoyStickEvent, MoveJoyStick>? listener) => m_JoyStickShoot.SetJoyStickEvent(listener);

    public void SetDragCameraEvent(Action<eDragEvent, Vector2>? listener) => m_DragListener.OnDragEvent = listener;

    public void SetClickBtnShootEvent(Action<eDragEvent, Vector2>? listener) => Hear(m_BtnShoot, listener);

    public void SetShootCollectBtnEvent(Action<eDragEvent, Vector2>? listener) => Hear(mBtnSubShootBtn, listener);

    /// <summary>Of several fingers that hold a button, only the last one releases it.</summary>
    static void Hear(UIDragListener button, Action<eDragEvent, Vector2>? listener) => button.OnDragEvent = (kind, offset) =>
    {
        if (kind != eDragEvent.Up || !UIEvents.IsPressed(button.SceneObject)) listener?.Invoke(kind, offset);
    };

    public void SetBtnShootStatus(bool isPressed) => BtnShoot_Select.Active = isPressed;

    public void SetShootCollectBtnActive(bool active)
    {
        if (mBtnSubShootBtn.SceneObject.Active == active) return;
        mBtnSubShootBtn.SceneObject.Active = active;
        if (!active && BattleControlModule.isPressShootAndCollet) Module?.OnClickShootCollectBtn(eDragEvent.Up, default);
    }

    /// <summary>The maximum isn't shown.</summary>
    public void SetBulletNum(int current, int max)
    {
        var text = current.ToIntString();
        m_BulletNum2.Content = text;
        m_BulletNum1.Content = text;
    }

    // ---- leaving

    public bool IsShowLeaveBtn() => UtilFGNotifyLua.tpsBattleType == EnumTPSBattleType.WorldMap
        || CMapMgr.Get()?.m_sceneId > LastPrologueMap;

    public void ShowLeaveBtn(bool show) => _leaveBtnGO.Active = show && IsShowLeaveBtn();

    /// <summary>Pauses the battle and tells the scripts, which ask the player and then leave or resume.</summary>
    public void OnLeaveBtnClicked()
    {
        if (GameShotMgr.Instance.CurShotsOver) return;
        LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelMask);
        GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false, PauseHolder.Question);
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_on_leave_btn_clicked, "");
    }

    /// <summary>Moves a control at the left or right edge inwards, by the width of the screen's notch.</summary>
    public static void SetRectRransformFit(Transform? control, bool isLeft)
    {
        if (control is not RectTransform rect) return;
        var notch = NotchWidth();
        rect.AnchoredPosition += new Vector2(isLeft ? notch : -notch, 0);
    }

    static float NotchWidth()
    {
        if (ZVUtil.IsiPhoneX()) return ZVUtil.IPhoneXAdaptHeight();
        if (Util.GetPlatform() != "android" || ZVUIManager.root == null) return 0;
        return ZVUIManager.root.Rect.Width / Screen.Width * ZVUtil.GetAndroidAdaptHeight();
    }

    // ---- The module and scripts may call these. They do nothing, because the panel has portraits instead of skill buttons.

    public void SetActiveSkillArea(bool show) { }
    public void CloseSkillFocus() { }
    public void SetIcon(int slot, int iconId, bool isPassive) { }
    public void ShowSkillLvUp(int slot, bool show) { }
    public void ShowSkillPoint(int slot, bool show) { }
    public void ShowSkillPointMask(int slot, bool show) { }
    public void ShowSkillHintEffect(int slot, bool show) { }
    public void ShowMoveCenterHintEffect(bool show) { }
    public void SetCD(int slot, float seconds) { }
    public void SetColor(int slot, Engine.Color color) { }
    public void SetSilence(int slot, bool isSilenced) { }
    public void ShowUseSkillGuide() { }
    public void RefreshMap() { }
}
