namespace Engine.UI.Pointers;

// The pointer callbacks, one interface each. Down, up, click, scroll and drag go to the nearest object at or above the hit
// one that has a handler of that kind, and there to every enabled handler.

public interface IPointerEnterHandler { void OnPointerEnter(PointerEvent e); }
public interface IPointerExitHandler { void OnPointerExit(PointerEvent e); }
public interface IPointerDownHandler { void OnPointerDown(PointerEvent e); }

/// <summary>Called on the object that received the press, wherever the pointer is now.</summary>
public interface IPointerUpHandler { void OnPointerUp(PointerEvent e); }

/// <summary>Called after a press and release over the same object, unless another object was dragged in between.</summary>
public interface IPointerClickHandler { void OnPointerClick(PointerEvent e); }
public interface IScrollHandler { void OnScroll(PointerEvent e); }

/// <summary>Called at the press on the object that would receive a drag; the drag may never begin.</summary>
public interface IPotentialDragHandler { void OnPotentialDrag(PointerEvent e); }
public interface IBeginDragHandler { void OnBeginDrag(PointerEvent e); }

/// <summary>Called in each frame of a drag in which the pointer moved.</summary>
public interface IDragHandler { void OnDrag(PointerEvent e); }
public interface IEndDragHandler { void OnEndDrag(PointerEvent e); }

/// <summary>Called when a drag ends over this object and isn't a click on it.</summary>
public interface IDropHandler { void OnDrop(PointerEvent e); }
public interface ISelectHandler { void OnSelect(); }
public interface IDeselectHandler { void OnDeselect(); }
