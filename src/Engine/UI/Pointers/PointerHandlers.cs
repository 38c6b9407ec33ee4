namespace Engine.UI.Pointers;

// What components can take from pointers, a method each. Down, up, clicks, scrolls and drags go to the nearest object at
// or above the one that was hit that has a handler of that kind, and there to all of them that are on.

public interface IPointerEnterHandler { void OnPointerEnter(PointerEvent e); }
public interface IPointerExitHandler { void OnPointerExit(PointerEvent e); }
public interface IPointerDownHandler { void OnPointerDown(PointerEvent e); }

/// <summary>Called on the object that took "down", wherever the pointer is by now.</summary>
public interface IPointerUpHandler { void OnPointerUp(PointerEvent e); }

/// <summary>Down and up over the same object, without another one's drag in between.</summary>
public interface IPointerClickHandler { void OnPointerClick(PointerEvent e); }
public interface IScrollHandler { void OnScroll(PointerEvent e); }

/// <summary>A press on something that drags here; it may never come to that.</summary>
public interface IPotentialDragHandler { void OnPotentialDrag(PointerEvent e); }
public interface IBeginDragHandler { void OnBeginDrag(PointerEvent e); }

/// <summary>In each frame in which the pointer moved.</summary>
public interface IDragHandler { void OnDrag(PointerEvent e); }
public interface IEndDragHandler { void OnEndDrag(PointerEvent e); }

/// <summary>Something was let go of over this object that isn't a click on it.</summary>
public interface IDropHandler { void OnDrop(PointerEvent e); }
public interface ISelectHandler { void OnSelect(); }
public interface IDeselectHandler { void OnDeselect(); }
