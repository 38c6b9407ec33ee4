using Client.Data;
using Engine.Objects;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>Base of the fight game's panels. A subclass calls this Init first, and then finds its children.</summary>
abstract class UIBase : Behaviour
{
    /// <summary>The path below which a panel's template keeps the parts that code changes.</summary>
    protected const string Dynamic = "panel/dynamic/";
    protected const int ClickSound = 400127;

    protected Transform m_root = null!;
    protected SceneObject? m_panel;

    /// <summary>An override of InitDynamicText sets this once it has filled its texts.</summary>
    protected bool InitDynamicTextFinish;

    readonly List<(FG_GameEvent Event, FGEventDelegate Listener)> _listeners = [];
    bool isShow;

    public virtual void Init()
    {
        m_root = Transform;
        m_panel = Transform.Find("panel")?.SceneObject;
    }

    public virtual void OnReload()
    {
        InitDynamicTextFinish = false;
        // A reload empties the bus.
        foreach (var (gameEvent, listener) in _listeners) FG_EventSystemMgr.Instance.AddListener(gameEvent, listener);
    }

    /// <summary>Listens to an event of the fight game for as long as the panel exists.</summary>
    protected void Listen(FG_GameEvent gameEvent, FGEventDelegate listener)
    {
        _listeners.Add((gameEvent, listener));
        FG_EventSystemMgr.Instance.AddListener(gameEvent, listener);
    }

    /// <summary>The module calls this before it destroys the panel; OnDestroy wouldn't reach one that was never active.</summary>
    internal void StopListening()
    {
        foreach (var (gameEvent, listener) in _listeners) FG_EventSystemMgr.Instance.RemoveListener(gameEvent, listener);
    }

    /// <summary>Whether the panel should fill its localised texts now. They come from the scripts, so not before the login.</summary>
    public virtual bool InitDynamicText() => !InitDynamicTextFinish && LoginModel.IsFinishedLogin;

    public virtual void ShowPanel(bool toShow)
    {
        if (m_root == null || toShow == isShow) return;
        isShow = toShow;
        SceneObject.Active = toShow;
        if (toShow) InitData();
        else UnInitData();
    }

    /// <summary>Whether the panel's object is active, even if other code than ShowPanel has switched it.</summary>
    public virtual bool IsShow() => m_root != null && SceneObject.Active;

    /// <summary>Runs each time that the panel is shown.</summary>
    public virtual void InitData() => InitDynamicText();

    public virtual void UnInitData() { }

    /// <summary>Shows a row of the text table. Without one, the template's text stays.</summary>
    protected void SetLabel(string path, FGDocmData.CommonLabelText label)
    {
        if (FGDocmData.GetLabelByCfg((int)label) is { Length: > 0 } text) Require<Text>(path).Content = text;
    }

    /// <summary>Throws if the panel's template lacks the child.</summary>
    protected Transform Child(string path) =>
        m_root.Find(path) ?? throw new InvalidOperationException($"The panel '{SceneObject.Name}' has no child '{path}'");
}
