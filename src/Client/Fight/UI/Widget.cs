using Client.Common;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace ZorvGame;

/// <summary>
/// The controller of one battle panel. It loads the panel's template when it is first shown, and keeps it until the client reloads.
/// </summary>
class Widget(LogicModuleIndex m_uiIndex)
{
    const int FirstResourceId = 100;

    /// <summary>The seconds between two calls of UpdateUIBySecond.</summary>
    const float m_maxUpdateTime = 1;

    public Resource? m_resource;
    public SceneObject? m_uiObj;
    public bool m_bLoaded;

    /// <summary>For scripts; the module itself ignores it.</summary>
    public bool m_bLoading;

    /// <summary>Runs once, after the next successful show.</summary>
    public Action? m_OnOpenCallBack;

    /// <summary>Whether the panel is meant to show. A load applies this when it ends.</summary>
    public bool m_ViewShowStatus = true;

    protected RectTransform? m_rect;
    protected UIBase? m_View;

    float m_curUpdateTime;
    int _loadNumber;                // counts loads, so that the callback of one that UnLoad has cancelled is ignored
    Action? _preloaded;

    internal WidgetStatus curStatus { get; private set; }

    public LogicModuleIndex GetMouduleIdx() => m_uiIndex;

    public virtual bool IsShow() => m_View != null && m_View.IsShow();

    public virtual void SetVisible(bool toShow)
    {
        m_ViewShowStatus = toShow;
        if (!toShow) UnInit();
        else if (curStatus == WidgetStatus.Initialize) LoadTemplate();
        else if (curStatus == WidgetStatus.LoadFinish) Show();
    }

    void Show()
    {
        if (m_View == null)
        {
            Log.Error("fight", $"View{m_uiIndex} SetVisible失败,UI不存在");
            return;
        }
        m_View.ShowPanel(true);
        if (!ClientInit.isFirstLoading) InitData();
        m_OnOpenCallBack.CallAll();
        m_OnOpenCallBack = null;
    }

    // ---- loading

    /// <summary>Loads the panel, shows it once and hides it. The callback also runs if that fails.</summary>
    internal void Preload(Action done)
    {
        _preloaded = done;
        SetVisible(true);
        if (curStatus == WidgetStatus.LoadFinish) EndPreload();
    }

    void EndPreload()
    {
        if (_preloaded is not { } done) return;
        _preloaded = null;
        SetVisible(false);
        done();
    }

    /// <summary>Does nothing while the panel is loading or loaded.</summary>
    public void LoadTemplate()
    {
        if (curStatus != WidgetStatus.Initialize) return;
        curStatus = WidgetStatus.TemplateLoading;
        var number = ++_loadNumber;
        m_resource = ResourceFactory.Instance.LoadResource((int)m_uiIndex + FirstResourceId, resource =>
        {
            if (number != _loadNumber) return;
            curStatus = WidgetStatus.LoadFinish;
            try
            {
                Attach(resource);
            }
            catch (Exception e)
            {
                LogFailure("doesn't fit its panel: " + e.Message);
                DestroyPanel();
            }
            EndPreload();
        });
    }

    void Attach(Resource? resource)
    {
        m_uiObj = resource?.InstantiateSceneObject(GetRoot());
        if (m_uiObj == null)
        {
            LogFailure("can't be loaded; is it in the resource list?");
            return;
        }
        m_uiObj.Name = resource!.m_resInfo.strName;
        m_uiObj.SurvivesSceneSwitch = GetRoot() == null;
        m_rect = m_uiObj.Transform as RectTransform;
        ReplaceFont();
        m_bLoaded = true;
        Init();
        SetVisible(m_ViewShowStatus);
    }

    void LogFailure(string problem) =>
        Log.Error("fight", $"UI资源加载失败:{m_uiIndex}. The resource {(int)m_uiIndex + FirstResourceId} {problem}");

    /// <summary>Destroys the panel or cancels its load. The next show loads it again.</summary>
    public void UnLoad()
    {
        DestroyPanel();
        ResourceFactory.Instance.UnLoadResource(m_resource, atOnce: true);
        m_resource = null;
        _preloaded = null;
        curStatus = WidgetStatus.Initialize;
        _loadNumber++;
    }

    void DestroyPanel()
    {
        m_View?.StopListening();
        if (m_uiObj != null) m_uiObj.DestroyNow();
        m_uiObj = null;
        m_rect = null;
        m_View = null;
        m_bLoaded = false;
    }

    /// <summary>Adds the panel's behaviour to the loaded object. Templates never contain it.</summary>
    protected T GetUI<T>() where T : UIBase, new()
    {
        var view = m_uiObj!.Add<T>();
        m_View = view;
        view.Init();
        return view;
    }

    // ---- hooks

    /// <summary>The parent of the panel's object; null is the top of the scene.</summary>
    protected virtual Transform? GetRoot() => GUIMgr.m_PanelRoot;

    /// <summary>Runs once the panel's object exists, and attaches its behaviour with GetUI.</summary>
    protected virtual void Init() { }

    /// <summary>Runs after each show, except during the fight game's first loading.</summary>
    protected virtual void InitData() { }

    protected virtual void UnInit()
    {
        if (m_View != null) m_View.ShowPanel(false);
    }

    public virtual void OnReload()
    {
        m_OnOpenCallBack = null;            // it may belong to the closed Lua environment
        if (m_View != null) m_View.OnReload();
    }

    /// <summary>Runs when a battle is left and before the next one starts, whether or not the panel shows.</summary>
    internal virtual void ForgetBattle() { }

    public virtual void UpdateUI(float fTime, float fDTime)
    {
        if (!IsShow()) return;
        m_curUpdateTime += fDTime;
        if (m_curUpdateTime < m_maxUpdateTime) return;
        UpdateUIBySecond(fTime, m_curUpdateTime);
        m_curUpdateTime = 0;
    }

    /// <summary>Runs after each second in which the panel was shown.</summary>
    public virtual void UpdateUIBySecond(float fTime, float fDTime) { }

    // ---- helpers

    public void ReplaceFont()
    {
        if (m_uiObj != null) LayoutMgr.ReplaceFont(m_uiObj);
    }

    /// <summary>Gives every material in a tree the newest shader of its shader's name.</summary>
    internal static void ReplaceWithLocalShader(SceneObject target)
    {
        LocalShaders.UseInRenderers(target);
        LocalShaders.UseInGraphics(target);
    }

    /// <summary>Does nothing, and returns 0: panels play no effects.</summary>
    public int SetEffect(int resId, Transform? parent, Action? playEnd, Action? loaded) => 0;

    public void DestoryEffect(int handle) => CEffectMgr.Instance.Destroy(handle);

    /// <summary>Does nothing: anchors place the panels.</summary>
    public void UpdatePanelPos() { }
}
