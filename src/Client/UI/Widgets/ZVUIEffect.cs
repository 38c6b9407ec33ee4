using Client.Diagnostics;
using Client.Resources.Pools;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>
/// Loads an effect by path as the child of its object, sorted and clipped with the window. It hides and shows with that window.
/// </summary>
sealed class ZVUIEffect : Behaviour, IUIWindowListener
{
    const string Package = "3dui";

    [Setting] public string m_effect_path = "";

    /// <summary>How far above its window's order the effect is drawn.</summary>
    [Setting] public int m_order;

    /// <summary>The instance. A template may bring one along as the first child.</summary>
    [Setting] public Transform? effect;

    [Setting] public bool asyncLoad, renderAsUI;

    /// <summary>The path under which the pool counts the instance as a user.</summary>
    string? _registeredPath;
    bool hasInit;

    string m_effect_name => Path.GetFileName(m_effect_path);

    public Transform? GetEffectTrans() => effect.OrNull();

    public void SetOrder(int order) => m_order = order;

    public void SetIsUI(bool isUI) => renderAsUI = isUI;

    /// <summary>Loads the effect. An empty path removes it.</summary>
    public void SetEffectName(string? path)
    {
        m_effect_path = path ?? "";
        if (m_effect_path == "") CleanEffect(cleanEffectPath: true);
        else LoadEffect();
    }

    public void LoadEffect()
    {
        TakeChildOnce();
        var name = m_effect_name;
        // An instance that the pool has just evicted still exists until the frame ends, but doesn't count as loaded.
        if (name == "" || !ZVUtil.IsTransNull(effect) && effect!.Parent == Transform && effect.Name == name) return;
        // An instance that a script has moved elsewhere is no longer this widget's, and must not block the load.
        if (effect != null && effect.Parent != Transform) effect = null;
        CleanEffect(cleanEffectPath: false);
        var (path, asset) = ZVUINew.Redirect(ResMgr.GetEffectPath(m_effect_path), name, ZVUINew.GetEffectBundle(name));
        if (ResMgr.Load(POOL_TYPE.Effect, Package, path, Show, !asyncLoad, asset) == null && !asyncLoad
            && !ResMgr.IsNotOnDiskYet(Package, path))
            Debuger.LogError("[ZVUIEffect] Load effect failed, effect path is:" + m_effect_path);
    }

    public void CleanEffect(bool cleanEffectPath)
    {
        TakeChildOnce();
        if (effect != null)
        {
            if (_registeredPath != null) ResMgr.RemoveLoadEffect(effect, _registeredPath);
            ZVUINew.DestroyAllChilds(SceneObject);
        }
        if (cleanEffectPath) m_effect_path = "";
    }

    /// <summary>The effect starts again with its window. The first opening only undoes an earlier hiding of the window.</summary>
    public void OnWindowOpen(bool isFirstOpen)
    {
        if (!isFirstOpen || SceneObject.Suspended) SceneObject.Active = true;
    }

    public void OnWindowClose() => SceneObject.Suspended = true;

    protected override void Awake()
    {
        if (effect != null) Fit(effect);
        ZVUINew.RegisterUIWindowListener(Transform, this);
    }

    protected override void FirstStep()
    {
        if (!hasInit) LoadEffect();
    }

    protected override void OnEnable()
    {
        if (hasInit) LoadEffect();
    }

    protected override void OnDestroy() => ZVUINew.UnRegisterUIWindowListener(Transform, this);

    void TakeChildOnce()
    {
        if (hasInit) return;
        hasInit = true;
        effect = Transform.ChildCount > 0 ? Transform.Child(0) : null;
    }

    /// <summary>Ignores a late answer for an earlier path, and a second answer for this one.</summary>
    void Show(EngineObject? loaded)
    {
        if (this == null || effect != null || loaded is not SceneObject template || template.Name != m_effect_name) return;
        effect = ZVUI.AddChild(SceneObject, template)!.Transform;
        effect.Name = template.Name;
        Fit(effect);
        if (renderAsUI) ZVUINew.RenderParticleAsUI(effect);
    }

    void Fit(Transform instance)
    {
        if (m_effect_path != "")
        {
            _registeredPath = ResMgr.GetEffectPath(m_effect_path);
            ResMgr.AddLoadEffect(instance, _registeredPath);
        }
        ZVUILayerAdapter.AdaptEffect(Transform, m_order);
        ZVUINew.UpdateClip(Transform);
    }
}
