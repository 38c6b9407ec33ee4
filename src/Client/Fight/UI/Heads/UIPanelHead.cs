using System.Numerics;
using Client.Fight.UI.Numbers;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using static ZorvGame.eHUDType;
using static ZorvGame.eShowHeadType;

namespace ZorvGame;

/// <summary>
/// The canvas of all head bars and their floating texts. It faces the battle camera, and heads are placed on it by world position.
/// </summary>
sealed class UIPanelHead : UIBase
{
    /// <summary>A camp head has this many stars, and a full star has the value HEAD_STAGE_NUM.</summary>
    public const int HEAD_STAR_NUM = 5, HEAD_STAGE_NUM = 6;

    const int CampBackground = 500, FixedFontSize = 96;

    /// <summary>
    /// How far the canvas lies from the camera in the view from behind the hero; the template's distance is that of the view from above.
    /// </summary>
    const float NearPlaneDistance = 5;

    static readonly (eShowHeadType Type, string Name)[] s_heads =
    [
        (Player_AllShow, "HPSlider"), (Player_HEROShow, "NoHPSlider"), (Player_FriendShow, "GreenHPSlider"),
        (PVP_BattleSelf, nameof(PVP_BattleSelf)), (PVP_BattleEnemy, nameof(PVP_BattleEnemy)),
    ];

    static readonly Vector3 s_healOffset = new(50, -50, 0);

    readonly Dictionary<eShowHeadType, SceneObject> HeadDic = [];
    readonly Dictionary<eHUDType, RectTransform> HudRoots = [];

    /// <summary>The templates of the floating texts, by their type.</summary>
    readonly UIHUD?[] m_hudList = new UIHUD?[(int)Max];

    Canvas _canvas = null!;
    Transform HPRoot = null!;
    Camera? LastCamera;
    float? LastPlaneDis;
    float _farPlaneDistance;

    float OwnPlaneDistance => CameraMgr.Instance.m_viewType == ECameraViewType.eFollowHero ? NearPlaneDistance : _farPlaneDistance;

    internal SceneObject m_LockBtn { get; private set; } = null!;
    internal SceneObject? m_TestEnergy { get; private set; }

    public override void Init()
    {
        base.Init();
        _canvas = Require<Canvas>();
        HPRoot = Child("panel/HPRoot");
        _farPlaneDistance = _canvas.PlaneDistance;
        m_LockBtn = Child(Dynamic + "LockIcon").SceneObject;
        m_TestEnergy = m_root.Find(Dynamic + "TestEnergy")?.SceneObject;
        foreach (var type in Enum.GetValues<eHUDType>().Except([NONE, Max]))
            m_hudList[(int)type] = Child($"{Dynamic}hud_{(int)type}").SceneObject.Add<UIHUD>();
        foreach (var (type, name) in s_heads) HeadDic[type] = Child(Dynamic + name).SceneObject;
        if (m_root.Find(Dynamic + "CampHead") is not { } camp) return;
        if (ZVUI.FindTrans(camp, "BG", include_unactive: true)?.Get<SpriteRenderer>() is { } background)
            LoadSprite(background, CampBackground);
        HeadDic[PVP_Camp] = camp.SceneObject;
    }

    /// <summary>Takes the camera at each showing, because a reload replaces it and each battle may have another view.</summary>
    public override void InitData()
    {
        if (TimelineManager.Instance.HidesHeads) SetPanelActive(false);             // the cutscene shows the panel at its end
        if (LastCamera == null) _canvas.Camera = CameraMgr.Instance.m_cam;
        if (LastPlaneDis == null) _canvas.PlaneDistance = OwnPlaneDistance;
        ZVUIManager.ScaleLikeWindows(_canvas);
    }

    /// <summary>Shows a row of the texture table. An unknown id is logged, and returns false.</summary>
    internal static bool LoadSprite(Component target, int textureId)
    {
        if (TextureMgr.Instance.LoadSprite(target, textureId)) return true;
        Log.Error("fight", "贴图id找不到:" + textureId);
        return false;
    }

    /// <summary>An active copy of a template at unit scale.</summary>
    internal static Transform CopyTo(Transform parent, SceneObject template, Vector3 localPosition = default)
    {
        var copy = template.Copy(parent);
        copy.Name = template.Name;
        copy.Transform.LocalPosition = localPosition;
        copy.Transform.LocalRotation = Quaternion.Identity;
        copy.SetActiveNew(true);
        return copy.Transform;
    }

    public Transform? Create(eShowHeadType type)
    {
        if (!HeadDic.TryGetValue(type, out var template)) return null;
        var head = CopyTo(HPRoot, template);
        if (type is PVP_BattleSelf or PVP_BattleEnemy) head.Find("Buff")?.SceneObject.Active = true;
        return head;
    }

    // ---- floating texts

    /// <summary>The offset is ignored.</summary>
    public void SetHud(Transform? head, string text, eHUDType type, Vector3 offset, float damagePercent, bool isSkillDamage)
    {
        if (head != null) SetHUD(head, type, text, damagePercent, isSkillDamage);
    }

    public void SetHUD(Transform head, eHUDType type, string text, float damagePercent, bool isSkillDamage)
    {
        if (type is ENEMY_DIZZY or ENEMY_SLIENT or ENEMY_HEADSHOOT || (uint)type >= m_hudList.Length
            || m_hudList[(int)type] is not { } template) return;
        if (head.Find(template.Name)?.Get<UIHUD>() is not { } hud)
        {
            hud = CopyTo(head, template.SceneObject, type is FIGHT_ADDBLOOD or PVP_FIGHT_ADDBLOOD ? s_healOffset : default).Get<UIHUD>()!;
            hud.TextRoot = GetHudTextRoot(type);
        }
        hud.Add(text, Vector2.Zero, GetFontSize(type, damagePercent, isSkillDamage));
    }

    /// <summary>Damage to enemies grows with its share of their health; all other texts have one size.</summary>
    public int GetFontSize(eHUDType type, float damagePercent, bool isSkillDamage)
    {
        if (type is not (ENEMY_ONHIT or ENEMY_ONCRIT or PVP_ENEMY_ONHIT or PVP_ENEMY_ONCRIT)) return FixedFontSize;
        var config = FightGameConfig.Current;
        var size = type switch
        {
            ENEMY_ONHIT => config.NormalFontSize,
            ENEMY_ONCRIT => config.CriticalFontSize,
            PVP_ENEMY_ONHIT => config.PVPNormalFontSize,
            _ => config.PVPCriticalFontSize,
        };
        foreach (var pair in config.GetFontSizeConfig(type is ENEMY_ONCRIT or PVP_ENEMY_ONCRIT, isSkillDamage)?.PairList ?? [])
            if (pair.DamgePercent >= damagePercent) return (int)(size * pair.FontScale);
        return size;
    }

    /// <summary>The parent of all flying texts of a type. It comes after HPRoot, so texts are drawn over every bar.</summary>
    public RectTransform GetHudTextRoot(eHUDType type)
    {
        if (HudRoots.TryGetValue(type, out var root)) return root;
        root = RectTransform.Create($"HudRoot{(int)type}", m_panel!.Transform);
        root.SceneObject.Layer = m_panel.Layer;
        HudRoots[type] = root;
        return root;
    }

    // ---- the canvas

    public void SetPanelActive(bool active) => SceneObject.Active = active;

    public void ChangeRenderCam(Camera? camera)
    {
        LastCamera = _canvas.Camera;
        _canvas.Camera = camera;
    }

    public void ChangePlaneDis(float distance)
    {
        LastPlaneDis = _canvas.PlaneDistance;
        _canvas.PlaneDistance = distance;
    }

    public void SetPlaneDistance(float distance) => _canvas.PlaneDistance = distance;

    /// <summary>
    /// Undoes the last ChangeRenderCam and ChangePlaneDis. Without them it goes back to the battle camera and the distance of its view.
    /// </summary>
    public void ResetCamAndDis()
    {
        _canvas.Camera = LastCamera.OrNull() ?? CameraMgr.Instance.m_cam;
        _canvas.PlaneDistance = LastPlaneDis ?? OwnPlaneDistance;
        LastCamera = null;
        LastPlaneDis = null;
    }
}
