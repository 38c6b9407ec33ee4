using Engine.Objects;

namespace ZorvGame;

/// <summary>Base of the fight game's panels. A subclass calls this Init first, and then finds its children.</summary>
abstract class UIBase : Behaviour
{
    protected Transform m_root = null!;
    protected SceneObject? m_panel;

    bool isShow;

    public virtual void Init() => (m_root, m_panel) = (Transform, Transform.Find("panel")?.SceneObject);

    public virtual void OnReload() { }

    public virtual void ShowPanel(bool toShow)
    {
        if (m_root == null || toShow == isShow) return;
        SceneObject.Active = isShow = toShow;
        if (toShow) InitData();
        else UnInitData();
    }

    public virtual bool IsShow() => m_root != null && SceneObject.Active;

    /// <summary>Runs each time that the panel is shown.</summary>
    public virtual void InitData() { }

    public virtual void UnInitData() { }

    /// <summary>Throws if the panel's template lacks the child.</summary>
    protected Transform Child(string path) => m_root.Find(path) ?? throw new InvalidOperationException($"The panel '{SceneObject.Name}' has no child '{path}'");
}
