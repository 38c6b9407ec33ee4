using Client.Common;
using Client.UI.Kit;
using Client.UI.Kit.Tweeners;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Layout;

namespace Client.UI.Framework.Older;

/// <summary>
/// Wraps one object of a window, so that a view reads or sets a property of its widget in one line. Most members use the
/// first component of their kind in the object's tree. Every member tolerates an empty wrapper; IsNULL tells it apart.
/// </summary>
sealed class UITransform(Transform? trans)
{
    readonly Transform? m_trans = trans;

    public UITransform(SceneObject? go) : this(go.OrNull()?.Transform) { }

    public bool IsNULL => m_trans == null;

    public Transform? transform => IsNULL ? null : m_trans;

    public SceneObject? gameObject => transform?.SceneObject;

    public RectTransform? rectTransform => transform as RectTransform;

    /// <summary>The nearest object of this name in the tree, or null.</summary>
    public UITransform? this[string name] => !IsNULL && Util.GetTrans(m_trans, name) is { } found ? new UITransform(found) : null;

    public string text
    {
        get => ZVUIUtils.GetLabel(m_trans);
        set => ZVUIUtils.SetLabel(m_trans, value);
    }

    /// <summary>The object's own flag. Setting it to true also activates everything below.</summary>
    public bool active
    {
        get => gameObject?.Active ?? false;
        set
        {
            if (!IsNULL) Util.SetActive(m_trans, value);
        }
    }

    public float sliderValue
    {
        get => ZVUIUtils.GetSlider(m_trans);
        set => ZVUIUtils.SetSlider(m_trans, value);
    }

    public InputField? input => First<InputField>();

    /// <summary>Each assignment adds a listener to the older kit's input.</summary>
    public Callback inputChange
    {
        set => First<KitInput>()?.Changed.Add(value);
    }

    public Transform? parent
    {
        get => transform?.Parent;
        set => UiUtil.SetParent(m_trans, value);
    }

    /// <summary>Setting it changes the whole tree.</summary>
    public int layer
    {
        get => gameObject?.Layer ?? 0;
        set
        {
            if (gameObject is { } go) Util.SetLayer(go, value);
        }
    }

    /// <summary>The depth of the older kit's widgets. Setting it also sets the sorting order.</summary>
    public int depth
    {
        get => First<IKitWidget>()?.Depth ?? 0;
        set
        {
            SetAll<IKitWidget>(value, static (widget, depth) => widget.Depth = depth);
            sortingOrder = value;
        }
    }

    public int sortingOrder
    {
        get => First<Renderer>()?.SortingOrder ?? 0;
        set => Util.AdjustSortingOrder(m_trans, value);
    }

    public int PanelSortingLayerID
    {
        get => First<KitPanel>()?.SortingLayer ?? 0;
        set => SetAll<KitPanel>(value, static (panel, id) => panel.SortingLayer = id);
    }

    /// <summary>The sorting layer of the renderers. Setting it also sets that of the panels.</summary>
    public int sortingLayerID
    {
        get => int.TryParse(First<Renderer>()?.SortingLayer, out var id) ? id : 0;
        set
        {
            SetAll<Renderer>(value, static (renderer, id) => renderer.SortingLayer = ZVUIManager.SortingLayerName(id));
            PanelSortingLayerID = value;
        }
    }

    /// <summary>Plays the older kit's play-tween. Only this callback hears of its end; without a play-tween it is never called.</summary>
    public void PlayTween(bool forward, Callback? callback)
    {
        if (First<KitPlayTween>() is not { } tween) return;
        tween.Play(forward);
        tween.Finished.Clear();
        if (callback != null) tween.Finished.Add(callback);
    }

    T? First<T>() where T : class => ZVUIUtils.First<T>(m_trans);

    void SetAll<T>(int value, Action<T, int> set) where T : class
    {
        foreach (var component in new Each<T>(transform, Reach.All)) set(component, value);
    }
}
