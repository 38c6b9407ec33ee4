using System.Numerics;
using Client.Story.Graph;
using Client.UI.Facade;
using Engine;
using Engine.Animating;
using Engine.Objects;
using Engine.UI.Meshes;
using Engine.UI.Pointers;

namespace Client.Story.Building;

/// <summary>A building of the mini-game. Nodes tell it what a click or a drag does; GlobalTouchEvent brings it the touches.</summary>
sealed class SceneEventListener2 : BuildingPosSetter
{
    Action? ClickCallBack;
    Action<SceneEventListener2>? PointerUpCallBack;
    Vector3 dragPosOffset;
    Vector2 originalPos;
    CommonBuildingUI? BuildOperationUI;

    /// <summary>The grid's count of changes when this building last looked whether it fits.</summary>
    int _seenCellChanges;

    /// <summary>Nodes find the building by this id. Several buildings may share one.</summary>
    [Setting] public int BuildingId { get; set; }

    /// <summary>The point that pop-ups follow. It defaults to the descendant "OperationUIRoot".</summary>
    [Setting]
    public Transform? OperationUIRoot
    {
        get => field ??= ZVUI.FindTrans(Transform, nameof(OperationUIRoot), include_unactive: true);
        set;
    }

    [Setting] public OperationType curOperation { get; set; }

    /// <summary>The building stays where the template has put it, instead of snapping to CenterPos.</summary>
    [Setting] public bool is2D { get; set; }

    static SLG_GameMgr Game => SLG_GameMgr.GetInstance();

    /// <summary>A new building stays put once the player has confirmed its place, because the place isn't checked again.</summary>
    bool IsDraggable => curOperation == OperationType.合成
        || curOperation == OperationType.建造 && BuildOperationUI is not { IsConfirmed: true } || Game.isEditorMode;

    public void SetCurOperation(OperationType type) => curOperation = type;

    /// <summary>Sets what the confirm button of the upgrade or battle pop-up calls.</summary>
    public void SetOperationCallBack(Action? callback) => ClickCallBack = callback;

    /// <summary>Sets what is called when a drag ends.</summary>
    public void SetDragCallBack(Action<SceneEventListener2>? callback) => PointerUpCallBack = callback;

    public void ResetToOriginalPosition() => SetCenterPos(originalPos.X, originalPos.Y);

    /// <summary>Does nothing without an animator or a name.</summary>
    public void PlayAnimation(string state)
    {
        if (!string.IsNullOrEmpty(state)) Get<Animator>()?.Play(state);
    }

    /// <summary>Frees its cells at once, and destroys it at the end of the frame.</summary>
    public void Remove()
    {
        Unregister();
        SceneObject.Destroy();
    }

    /// <summary>Opens the pop-up of a building that is being placed, and shades its cells.</summary>
    public void LoadBuildUI(Action confirm, Action refuse)
    {
        BuildOperationUI = OpenPopUp(SLG_Ground.instance?.CommonBuildBuildUI, confirm, refuse, hasMask: false);
        ShowWhetherItFits();
    }

    public void OnClick()
    {
        var ground = SLG_Ground.instance;
        if (curOperation == OperationType.升级) OpenPopUp(ground?.CommonBuildUpLevelUI, ClickCallBack);
        else if (curOperation == OperationType.战斗) OpenPopUp(ground?.CommonBuildBattleUI, ClickCallBack);
        else if (curOperation == OperationType.拆除) OpenPopUp(ground?.CommonBuildDestoryUI, Demolish);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (!IsDraggable) return;
        originalPos = CenterPos;
        dragPosOffset = Transform.Position - GroundCamera.ScreenToPlanePos(e.Position);
    }

    public void OnDrag(PointerEvent e)
    {
        if (!IsDraggable) return;
        var place = GroundCamera.ScreenToPlanePos(e.Position) + dragPosOffset;
        if (curOperation == OperationType.建造) place = Game.KeepOnGrid(place, this);
        SetCenterPos(place.X, place.Z);
        if (curOperation == OperationType.建造) ShowWhetherItFits();
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (!IsDraggable) return;
        SetCenterPos(Transform.Position.X, Transform.Position.Z);
        PointerUpCallBack?.Invoke(this);
    }

    protected override void FirstStep()
    {
        if (!is2D) SetCenterPos(CenterPos.X, CenterPos.Y);
        if (curOperation != OperationType.建造) Game.RegisterObject(BuildingId, SceneObject);
        SceneObject.Tag = SLG_Ground.SceneClickTag;
        if (OperationUIRoot == null) Log.Error("story", "建筑物上的OperationUIRoot不存在，请检查 建筑物id:" + BuildingId);
    }

    /// <summary>The buildings of a new ground take their cells only after this one has appeared.</summary>
    protected override void Step()
    {
        if (curOperation != OperationType.建造 || BuildOperationUI == null || _seenCellChanges == Game.CellChanges) return;
        Game.StartShowGrid();
        ShowWhetherItFits();
    }

    protected override void OnDestroy() => Unregister();

    void Unregister()
    {
        if (Game.IdOf(SceneObject) is { } id) Game.UnRegisterObject(id, SceneObject);
    }

    void Demolish()
    {
        Remove();
        EventManager.GetInstance().DispatchEvent(GameEvent.Global_Event, "拆除:" + BuildingId);
    }

    void ShowWhetherItFits()
    {
        _seenCellChanges = Game.CellChanges;
        if (BuildOperationUI != null) BuildOperationUI.SetConfirmBtnEnabe(Game.CheckCanBuild(this));
        Game.SetBuildInfo(this);
    }

    /// <summary>The pop-up belongs to the playing graph, and is destroyed with it.</summary>
    CommonBuildingUI? OpenPopUp(SceneObject? template, Action? confirm, Action? refuse = null, bool hasMask = true)
    {
        if (template == null) Log.Error("story", $"The ground has no pop-up for the operation {curOperation} of '{SceneObject.Path}'");
        var popUp = StoryGameMgr.Instance?.curGraph?.LoadUIPrefab(template)?.Get<CommonBuildingUI>();
        popUp?.SetBtnInfo(OperationUIRoot, confirm, refuse);
        popUp?.Get<Image>()?.Enabled = hasMask;
        return popUp;
    }
}
