using Engine.Objects;

namespace Engine.UI.Pointers;

/// <summary>
/// Calls listeners for the events on its object. It counts as a handler only for the kinds that it has an entry for, so all other events
/// still reach the objects above, such as a list's drags.
/// </summary>
public sealed class EventTrigger : Behaviour, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler,
    IPointerClickHandler,
    IDragHandler, IDropHandler, IScrollHandler, ISelectHandler, IDeselectHandler, IPotentialDragHandler, IBeginDragHandler, IEndDragHandler
{
    /// <summary>The handler interface of each kind, by its number.</summary>
    static readonly Type?[] s_handlers =
    [
        typeof(IPointerEnterHandler), typeof(IPointerExitHandler), typeof(IPointerDownHandler), typeof(IPointerUpHandler),
        typeof(IPointerClickHandler),
        typeof(IDragHandler), typeof(IDropHandler), typeof(IScrollHandler), null, typeof(ISelectHandler), typeof(IDeselectHandler), null,
        typeof(IPotentialDragHandler), typeof(IBeginDragHandler), typeof(IEndDragHandler),
    ];

    readonly List<Entry> _entries = [];

    /// <summary>The entry of this kind, which is created if there is none.</summary>
    public Entry Bind(EventTriggerType type)
    {
        if (Find(type) is not { } entry)
        {
            entry = new Entry(type);
            _entries.Add(entry);
        }
        return entry;
    }

    internal bool Takes(Type handler) => Find((EventTriggerType)Array.IndexOf(s_handlers, handler)) != null;

    internal void Raise(EventTriggerType type, PointerEvent? e = null)
    {
        if (IsOn) Find(type)?.Listeners?.Invoke(e);
    }

    Entry? Find(EventTriggerType type)
    {
        foreach (var entry in _entries)
            if (entry.Type == type) return entry;
        return null;
    }

    protected internal override void Step()
    {
        if (UIEvents.Selected == SceneObject) Raise(EventTriggerType.UpdateSelected);
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEvent e) => Raise(EventTriggerType.PointerEnter, e);
    void IPointerExitHandler.OnPointerExit(PointerEvent e) => Raise(EventTriggerType.PointerExit, e);
    void IPointerDownHandler.OnPointerDown(PointerEvent e) => Raise(EventTriggerType.PointerDown, e);
    void IPointerUpHandler.OnPointerUp(PointerEvent e) => Raise(EventTriggerType.PointerUp, e);
    void IPointerClickHandler.OnPointerClick(PointerEvent e) => Raise(EventTriggerType.PointerClick, e);
    void IDragHandler.OnDrag(PointerEvent e) => Raise(EventTriggerType.Drag, e);
    void IDropHandler.OnDrop(PointerEvent e) => Raise(EventTriggerType.Drop, e);
    void IScrollHandler.OnScroll(PointerEvent e) => Raise(EventTriggerType.Scroll, e);
    void ISelectHandler.OnSelect() => Raise(EventTriggerType.Select);
    void IDeselectHandler.OnDeselect() => Raise(EventTriggerType.Deselect);
    void IPotentialDragHandler.OnPotentialDrag(PointerEvent e) => Raise(EventTriggerType.InitializePotentialDrag, e);
    void IBeginDragHandler.OnBeginDrag(PointerEvent e) => Raise(EventTriggerType.BeginDrag, e);
    void IEndDragHandler.OnEndDrag(PointerEvent e) => Raise(EventTriggerType.EndDrag, e);

    /// <summary>The listeners of one kind. Their argument is null for events that come from no pointer.</summary>
    public sealed class Entry(EventTriggerType type)
    {
        public EventTriggerType Type => type;

        internal Action<PointerEvent?>? Listeners { get; private set; }

        public void AddListener(Action<PointerEvent?> listener) => Listeners += listener;

        public void RemoveAllListeners() => Listeners = null;
    }
}
