using System.Numerics;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.Resources;
using Client.Resources.Pools;
using Client.UI.Framework;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Shows an icon by name on the image of its object. The load runs late in the frame, so only the last name counts. While the
/// icon downloads, a default icon or a small placeholder shows. The object counts as a user of what it shows in the pool "Texture".
/// </summary>
sealed class ZVIcon : Behaviour, ILoadLateUpdate, IMeshModifier
{
    /// <summary>The largest side of the placeholder, in canvas units.</summary>
    const int MaxLoadingSize = 32;

    static Sprite? loadingSprite;
    static Action<string, string, Transform>? _missIconCallback;

    /// <summary>A loading indicator of the template's own. With one, the placeholder never shows.</summary>
    [Setting] Image? _loadingIcon = null;

    [Setting] string m_icon_name = "";

    Callback<EngineObject?>? _onLoaded;
    bool _isLoading, hasInit;

    public string IconName => m_icon_name;

    /// <summary>Shown while the icon is on its way. It must be on the device.</summary>
    [Setting] public string DefaultIconName { get; set; } = "";

    Image? image => Get<Image>();

    /// <summary>The callback gets name, message and object when a missing icon is held down in a development build.</summary>
    public static void SetMissIconCallback(Action<string, string, Transform>? callback) => _missIconCallback = callback;

    /// <summary>An empty name changes nothing.</summary>
    /// <param name="isStatic">Has no effect.</param>
    /// <param name="isEditor">Only stores the name, for the builder.</param>
    public void SetIconName(string? name, bool isStatic = false, bool isEditor = false)
    {
        if (!isEditor && string.IsNullOrEmpty(name)) return;
        m_icon_name = name ?? "";
        if (!isEditor) ZVUIManager.AddLastLateUpdate(this);
    }

    /// <summary>Shows nothing, also when a load that is under way ends.</summary>
    public void CleanIcon()
    {
        Init();
        m_icon_name = "";
        Show(ZVUIManager.noneSprite);
    }

    public void OnLoadLateUpdate() => LoadIcon();

    /// <summary>Shows the default icon or the placeholder, without loading the icon itself.</summary>
    public void LoadNativeIcon()
    {
        if (!NeedsLoad()) return;
        MarkAsMissing(false);
        ShowStandIn();
    }

    public void LoadFinishCallBack(EngineObject? loaded)
    {
        if (!this.IsAlive()) return;
        Init();
        // Otherwise a newer name has overtaken it.
        if (loaded is Sprite sprite && sprite.Name == m_icon_name) Show(sprite, isPooled: true);
    }

    public void SetLoadingStatus()
    {
        if (_loadingIcon != null) return;
        if (loadingSprite == null) loadingSprite = BuiltIn.Load<Sprite>("texture/1000-1");
        Show(loadingSprite);
        _isLoading = true;
    }

    public void RemoveLoadingStatus() => _isLoading = false;

    public void OnClickDebug(Transform trans) =>
        _missIconCallback?.Invoke(m_icon_name, (Const.ShowIconId ? "Icon: " : "Icon缺失: ") + m_icon_name, Transform);

    /// <summary>Draws the placeholder as a small square in the middle, however large the icon will be.</summary>
    public void ModifyMesh(MeshBuilder mesh)
    {
        if (!_isLoading || image is not { Sprite: { } sprite } shown) return;
        var rect = shown.RectTransform.Rect;
        var half = new Vector2(MathF.Min(MaxLoadingSize, MathF.Min(rect.Width, rect.Height)) / 2);
        mesh.Clear();
        mesh.AddQuad(rect.Center - half, rect.Center + half, shown.Color, sprite.Uv.Min, sprite.Uv.Max);
    }

    /// <summary>The copy of an object that shows an icon is one more user of it.</summary>
    protected override void Awake()
    {
        if (!hasInit && image?.Sprite?.Name == m_icon_name) ResMgr.AddLoadIcon(Transform, m_icon_name);
    }

    protected override void OnEnable() => SetIconName(m_icon_name);

    protected override void OnDisable()
    {
        ZVUIManager.RemoveLastLateUpdate(this);
        RemoveLoadingStatus();
    }

    void Init()
    {
        if (hasInit) return;
        hasInit = true;
        Show(null);
        if (Const.ShowIconId) MarkAsMissing(true);
    }

    bool NeedsLoad()
    {
        Init();
        var shown = image?.Sprite;
        return shown == null || shown.Name != m_icon_name;
    }

    void LoadIcon()
    {
        if (m_icon_name == "" || !NeedsLoad()) return;
        var isShown = Load(m_icon_name, _onLoaded ??= LoadFinishCallBack) != null || ShowStandIn();
        MarkAsMissing(!isShown && !AssetUpdateManager.HasAssetKey(ResMgr.IconPackage, m_icon_name + AssetBundle.Ending));
    }

    static Sprite? Load(string name, Callback<EngineObject?>? callback) =>
        ResMgr.Load(POOL_TYPE.Texture, ResMgr.IconPackage, name, callback, is_syn: true) as Sprite;

    /// <summary>Returns whether it is the default icon that shows.</summary>
    bool ShowStandIn()
    {
        if (!string.IsNullOrEmpty(DefaultIconName))
        {
            if (Load(DefaultIconName, null) is { } sprite)
            {
                Show(sprite, isPooled: true);
                return true;
            }
            Debuger.LogError("[ZVIcon] Set default icon name but not add it .force:" + DefaultIconName);
        }
        SetLoadingStatus();
        return false;
    }

    void Show(Sprite? sprite, bool isPooled = false)
    {
        _isLoading = false;
        if (image is not { } target) return;
        if (target.Sprite != null && target.Sprite != ZVUIManager.noneSprite) ResMgr.RemoveLoadIcon(Transform, target.Sprite.Name);
        target.Sprite = sprite;
        if (isPooled) ResMgr.AddLoadIcon(Transform, sprite!.Name);
    }

    /// <summary>In development builds, a long press on a marked icon reports its name. With ShowIconId, all icons stay marked.</summary>
    void MarkAsMissing(bool isMissing)
    {
        var _debugEvent = Get<ZVUIIconDebugEvent>();
        if (Const.IS_RELEASE || image is not { } target) return;
        if (isMissing || Const.ShowIconId)
        {
            if (_debugEvent is null)
            {
                _debugEvent = SceneObject.Add<ZVUIIconDebugEvent>();
                _debugEvent.previousRaycastTarget = target.RaycastTarget;
            }
            _debugEvent.callback ??= OnClickDebug;
            target.RaycastTarget = true;
        }
        else if (_debugEvent is not null)
        {
            target.RaycastTarget = _debugEvent.previousRaycastTarget;
            _debugEvent.DestroyNow();
        }
    }
}
