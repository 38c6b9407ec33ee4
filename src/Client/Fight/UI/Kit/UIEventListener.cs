using Engine.Objects;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>Turns the pointer events on a part of a battle panel into callbacks.</summary>
sealed class UIEventListener : Behaviour, IPointerClickHandler, IPointerDownHandler, IPointerEnterHandler, IPointerExitHandler,
    IPointerUpHandler
{
    public Action<SceneObject>? onClick;
    public Action<SceneObject, bool>? onHover, onPress;

    // The listener never uses these members. They hold whatever its callers want to keep with it.
    public Action<SceneObject>? onDoubleClick { get; set; }
    public int index { get; set; }
    public object? parameter { get; set; }
    public object? parameter1 { get; set; }
    public object? parameter2 { get; set; }
    public object? parameter3 { get; set; }
    public bool bGuideEvent { get; set; }
    public int nextGuideID { get; set; }

    /// <summary>Adds a listener if the object has none. The flags have no effect.</summary>
    public static UIEventListener Get(SceneObject target, bool canClickScale = true, bool bConChild = true, bool bCanClickBig = true,
        bool bConUIButton = true) =>
        target.GetOrAdd<UIEventListener>();

    public void SetButton(bool active) => Enabled = active;

    /// <summary>Lets a tutorial click for the player.</summary>
    public void OnGuideClick() => WaitOnClick();

    public void WaitOnClick() => onClick?.Invoke(SceneObject);

    public void OnPointerClick(PointerEvent e) => WaitOnClick();

    public void OnPointerDown(PointerEvent e) => onPress?.Invoke(SceneObject, true);

    public void OnPointerUp(PointerEvent e) => onPress?.Invoke(SceneObject, false);

    public void OnPointerEnter(PointerEvent e) => onHover?.Invoke(SceneObject, true);

    public void OnPointerExit(PointerEvent e) => onHover?.Invoke(SceneObject, false);
}
