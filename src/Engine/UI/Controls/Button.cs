using Engine.Objects;
using Engine.UI.Pointers;

namespace Engine.UI.Controls;

/// <summary>Raises an event when it is clicked. It has no look of its own.</summary>
public class Button : UIPart, IPointerClickHandler
{
    /// <summary>While this is false the button still takes the pointer's hits, but ignores them.</summary>
    [Setting] public bool Interactable { get; set; } = true;

    public event Action? Clicked;

    public void RemoveAllListeners() => Clicked = null;

    /// <summary>Calls the listeners, also on a button that isn't interactable.</summary>
    public void Click() => Clicked?.Invoke();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Interactable && e.Button == PointerButton.Left) Click();
    }
}
