using System.Collections;
using System.Numerics;
using Client.Common;
using Client.UI.Framework.Handlers;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Engine.Routines;
using Engine.Tweens;
using ZorvGame;

namespace Client.City;

/// <summary>
/// The flat city that a cutscene pauses for: the player buys its two buildings, and the cutscene goes on. It sits on the root of the fight
/// game's resource 200020. Below "position_root", children 1 and 2 of "Buildings" are for sale, and "WeakGuide" points at the next one.
/// </summary>
sealed class MainCityManager : Behaviour
{
    sealed class Building(Transform root)
    {
        public bool hasBought;

        public Transform trans => root;
        public Transform bubbleTrans { get; } = root.Require<Transform>("operateRoot/bubbleRoot");
        public BoxCollider boxCollider { get; } = root.Require<BoxCollider>("operateRoot/BuildingCollider");

        public void SetColor(float r, float g, float b, float a) => Util.GetOneWidget<SpriteRenderer>(root)?.Color = new Color(r, g, b, a);

        public void HideBubble() => bubbleTrans.TweenScale(Vector3.Zero, 0.25f).SetEase(Ease.Linear);
    }

    const int ResourceId = 200020, Layer = 12, TapSound = 400056, BoughtSound = 400057;
    const float MaskSeconds = 1;

    /// <summary>How far above a bubble's root the hint and the tap's effect show.</summary>
    static readonly Vector3 s_aboveBubble = new(0, 150, 0);

    static MainCityManager? _instance;
    static int s_entity;

    /// <summary>Orthographic, with a SceneCamera, and below a KitRoot.</summary>
    [Setting] public Camera mainCamera = null!;

    /// <summary>Its box collider outlines the scene.</summary>
    [Setting] public Transform bgBoxColliderTrans = null!;

    [Setting] public SceneObject? clickBuildingEffect, buyBuildingEffect;

    readonly List<Building> _toBuyBuildingList = [];
    FlatCityCamera _camera = null!;
    Transform _mainCityRoot = null!, _weakGuideTrans = null!;

    internal static bool IsLoaded => _instance != null;

    /// <summary>Begins to load the city, hidden. It does nothing while the city is loading or loaded.</summary>
    public static void Init()
    {
        var isLoading = EntityMgr.Instance.GetEnity(s_entity) is { } entity && !entity.IsInited() && !entity.HasFailed;
        if (_instance == null && !isLoading) LoadMainCity();
    }

    /// <summary>
    /// Does nothing until the city has loaded. Once everything is bought, it only shows the city for a moment before the cutscene goes on.
    /// </summary>
    public static void Show(bool pauseGame)
    {
        if (_instance == null) return;
        _instance.SceneObject.Active = true;
        _instance.AddOverlayToMainCamera(true);
        MaskMgr.Instance.ShowFadeOutEffect(null, MaskSeconds);
        if (pauseGame) GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false);
        if (_instance._toBuyBuildingList.Count > 0 && _instance.IsAllBuildingBought()) _instance.ReturnSoon();
    }

    /// <summary>What has been bought stays bought.</summary>
    public static void Hide(bool resumeGame)
    {
        if (_instance == null) return;
        _instance.SceneObject.Active = false;
        _instance.AddOverlayToMainCamera(false);
        if (resumeGame) GameServerManager.Instance.PauseOrResume(isPause: false, isForce: false, PauseHolder.Unnamed);
    }

    /// <summary>
    /// Removes the city. A reload keeps the fight game's entities, so it would otherwise stay on the screen with no script to hide it.
    /// </summary>
    internal static void OnReload()
    {
        Hide(resumeGame: false);
        EntityMgr.Instance.RemoveEntity(s_entity, bCache: false);
        _instance = null;
    }

    static void LoadMainCity() => s_entity = EntityMgr.Instance.CreateEntity(eEntityType.eNone,
        new EntityBaseInfo { m_resID = ResourceId, m_ilayer = Layer }, static entity =>
    {
        _instance = entity.m_object?.Get<MainCityManager>();
        Hide(resumeGame: false);
    });

    void AddOverlayToMainCamera(bool isAdd)
    {
        var cameras = new List<Camera>();
        SceneObject.GetAllBelow(cameras, activeOnly: false);
        if (isAdd) CameraMgr.Instance.AddOverlayCamera(OverlayCameraType.SLG_Game, [.. cameras]);
        else CameraMgr.Instance.RemoveOverlayCamera(OverlayCameraType.SLG_Game, [.. cameras]);
    }

    protected override void FirstStep()
    {
        var input = mainCamera.Require<SceneCamera>();
        _camera = new FlatCityCamera(mainCamera, input, bgBoxColliderTrans.Require<BoxCollider>());
        input.onClick = OnClick;
        _mainCityRoot = Require<Transform>("position_root");
        _weakGuideTrans = Require<Transform>("position_root/WeakGuide");
        var buildings = Require<Transform>("position_root/Buildings");
        _toBuyBuildingList.AddRange(new Building(buildings.Child(1)), new Building(buildings.Child(2)));
        foreach (var building in _toBuyBuildingList) building.SetColor(0.5f, 0.5f, 0.5f, 1);
        UpdateWeakGuidePosition();
    }

    protected override void Step() => _camera?.SpringBack();

    // ---- buying

    void OnClick(SceneObject? tapped)
    {
        var grandparent = tapped?.Transform.Parent?.Parent;
        if (grandparent == null) return;
        if (tapped!.Name == "BuildingCollider") OnClickBuilding(grandparent, tapped.Transform.Position);
        else if (tapped.Name == "bubble") OnClickBuilding(grandparent.Parent?.Parent, grandparent.ToWorld(s_aboveBubble));
    }

    void OnClickBuilding(Transform? trans, Vector3 effectPosition)
    {
        SoundMgr.Instance.PlaySound(TapSound);
        if (FindBuildingByTrans(trans) is not { hasBought: false } building) return;
        building.SetColor(1, 1, 1, 1);
        building.HideBubble();
        building.hasBought = true;
        PlayEffect(clickBuildingEffect, effectPosition, delayTime: 0, destroyTime: 0.5f);
        PlayEffect(buyBuildingEffect, building.boxCollider.Transform.Position, delayTime: 0.5f, destroyTime: 2);
        Delay(static () => SoundMgr.Instance.PlaySound(BoughtSound), 0.5f);
        UpdateWeakGuidePosition();
        if (IsAllBuildingBought()) ReturnSoon();
    }

    void ReturnSoon() => Delay(static () => MaskMgr.Instance.ShowFadeInEffect(ReturnToCutscene, MaskSeconds), 1);

    static void ReturnToCutscene()
    {
        Hide(resumeGame: !TimelineManager.Instance.isPlaying);          // the end of a battle's cutscene resumes the battle
        TimelineManager.Instance.ContinueTimeline();
        MaskMgr.Instance.ShowFadeOutEffect(null, MaskSeconds);
    }

    bool IsAllBuildingBought() => FindFirstUnBoughtBuilding() == null;

    Building? FindFirstUnBoughtBuilding() => _toBuyBuildingList.Find(static building => !building.hasBought);

    Building? FindBuildingByTrans(Transform? trans) => _toBuyBuildingList.Find(building => building.trans == trans);

    void UpdateWeakGuidePosition()
    {
        if (FindFirstUnBoughtBuilding() is { } next)
        {
            _weakGuideTrans.Position = next.bubbleTrans.Position;
            _weakGuideTrans.LocalPosition += s_aboveBubble;
        }
        else _weakGuideTrans.SceneObject.Active = false;
    }

    /// <summary>A tween destroys the effect, because a routine would stop when the city hides and leave the effect in the scene.</summary>
    void PlayEffect(SceneObject? template, Vector3 position, float delayTime, float destroyTime) => Delay(() =>
    {
        if (template == null) return;
        var effect = template.Copy(_mainCityRoot);
        effect.Transform.Position = position;
        Util.SetLayer(effect, _mainCityRoot.SceneObject.Layer);
        Tween.Feed(0f, 1, destroyTime, static _ => { }).SetOwner(effect).OnComplete(effect.Destroy);
    }, delayTime);

    void Delay(Action action, float delay) => StartRoutine(CoDelay(action, delay));

    static IEnumerator CoDelay(Action action, float delay)
    {
        yield return Wait.Seconds(delay);
        action();
    }
}
