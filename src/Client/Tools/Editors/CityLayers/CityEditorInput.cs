using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.Tools.Editors.CityLayers;

/// <summary>
/// Sits on an invisible surface behind the editor's panels, and passes its pointer events to the handlers in their order.
/// </summary>
sealed class CityEditorInput : Behaviour, IPointerClickHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    event Action<PointerEvent>? EventOnClick, EventOnDragStart, EventOnDrag, EventOnDragEnd, EventOnScroll;

    public static CityEditorInput Instance { get; private set; } = null!;

    public void Register(ICityInputHandle handle)
    {
        EventOnClick += handle.OnClick;
        EventOnDragStart += handle.OnDragStart;
        EventOnDrag += handle.OnDrag;
        EventOnDragEnd += handle.OnDragEnd;
        EventOnScroll += handle.OnScroll;
    }

    public void Unregister(ICityInputHandle handle)
    {
        EventOnClick -= handle.OnClick;
        EventOnDragStart -= handle.OnDragStart;
        EventOnDrag -= handle.OnDrag;
        EventOnDragEnd -= handle.OnDragEnd;
        EventOnScroll -= handle.OnScroll;
    }

    /// <summary>The release of a drag on one object counts as its click, too. Here it doesn't.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (!e.IsDragging) EventOnClick?.Invoke(e);
    }

    public void OnBeginDrag(PointerEvent e) => EventOnDragStart?.Invoke(e);

    public void OnDrag(PointerEvent e) => EventOnDrag?.Invoke(e);

    public void OnEndDrag(PointerEvent e) => EventOnDragEnd?.Invoke(e);

    public void OnScroll(PointerEvent e) => EventOnScroll?.Invoke(e);

    protected override void Awake()
    {
        Instance = this;
        Register(CityEditorInputHandleBase.Instance);
    }
}
