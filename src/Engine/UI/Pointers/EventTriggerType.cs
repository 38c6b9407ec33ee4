namespace Engine.UI.Pointers;

/// <summary>
/// The kinds of event, numbered as scripts pass them. Submit and Cancel are Enter and Escape in an input field. Nothing raises Move.
/// </summary>
public enum EventTriggerType
{
    PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick, Drag, Drop, Scroll, UpdateSelected, Select, Deselect, Move,
    InitializePotentialDrag, BeginDrag, EndDrag, Submit, Cancel,
}
