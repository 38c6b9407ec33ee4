/*
 * Caches the item's canvas and button in Init, then lets the list drive its depth, visibility and
 * clicks. Until Init has run the canvas is null, so SortOrder reads 0 and writes to it or to the
 * visibility are dropped. A new CircleID or LayoutIndex changes nothing on screen until
 * UpdateActiveSelf or OnReset runs.
 */
using Engine.Objects;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace ZorvGame;

delegate void DelegateCircleItemClicked(UICircleItem item);

/// <summary>One item of a circular list. It is sorted and hidden through its own canvas. The list calls Init.</summary>
sealed class UICircleItem : Behaviour, IPointerClickHandler
{
    [Setting] public float m_rad;
    [Setting] public int m_maxLayoutIndex, m_maxCicleID;

    public DelegateCircleItemClicked? m_onClickItem { get; set; }

    Button? m_button;
    Canvas? m_canvas;

    public SceneObject? m_go { get; private set; }
    public RectTransform? m_trans { get; private set; }

    public float CurNormalizedValue { get; set; }
    public int LayoutIndex { get; set; }
    public int CircleID { get; set; }

    public int SortOrder
    {
        get => m_canvas?.SortingOrder ?? 0;
        set => m_canvas?.SortingOrder = value;
    }

    public void Init()
    {
        // Later calls stop here, so a canvas or button added after the first Init isn't picked up.
        if (m_go != null) return;
        m_go = SceneObject;
        m_trans = Transform as RectTransform;
        m_canvas = Get<Canvas>();
        m_button = Get<Button>();
        m_canvas?.OverrideSorting = true;
        if (m_button != null) UIEventListener.Get(m_go).onClick = OnBtnClicked;
    }

    public void OnReset() => UpdateActiveSelf();

    /// <summary>
    /// The id limit is inclusive, the layout limit exclusive: with limits 9 and 5, id 9 at index 4
    /// shows, but index 5 hides.
    /// </summary>
    public void UpdateActiveSelf() => SetActiveNew(CircleID >= 0 && CircleID <= m_maxCicleID && LayoutIndex < m_maxLayoutIndex);

    public void SetActiveNew(bool show) => m_canvas?.Enabled = show;

    /// <summary>Does nothing.</summary>
    public void OnChangeLayoutIndex(int previous, int next) { }

    public void OnBtnClicked(SceneObject target) => m_onClickItem?.Invoke(this);

    public void OnPointerClick(PointerEvent e)
    {
        if (m_button == null) OnBtnClicked(SceneObject);           // otherwise the button's listener reports the click
    }
}
